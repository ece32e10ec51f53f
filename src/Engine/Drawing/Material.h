#pragma once

#include "Engine/Core/Handle.h"
#include "Shader.h"

#include <array>

namespace Engine {

/// Values for a shader, by PropertyId. Values that the shader doesn't have are ignored.
class ShaderValues {
public:
    void SetInt(int property, int value) { SetVector(property, {float(value)}); }
    void SetFloat(int property, float value) { SetVector(property, {value}); }
    void SetColor(int property, const Color& value) { SetVector(property, value.ToVector4()); }
    void SetVector(int property, Vector4 value) { SetVectors(property, {value}); }
    void SetVectors(int property, const std::array<Vector4, 4>& values);
    void SetTexture(int property, Texture* texture);

    bool Has(int property) const { return Find(property) != nullptr; }
    // 0 when the value was never set.
    int GetInt(int property) const { return int(GetVector(property).X); }
    float GetFloat(int property) const { return GetVector(property).X; }
    Color GetColor(int property) const;
    Vector4 GetVector(int property) const;
    Texture* GetTexture(int property) const;

    bool IsEmpty() const { return _values.empty(); }
    void Clear() { _values.clear(); }

    struct Value {
        int Property;
        std::array<Vector4, 4> Vectors;
        Handle<Texture> Picture;

        bool operator==(const Value&) const = default;
    };
    const Value* Find(int property) const;
    const std::vector<Value>& All() const { return _values; }
    bool operator==(const ShaderValues&) const = default;

    /// How templates write them: "{ _Scale: 2, _Color: #FF9F1C, _MainTex: pictures/map }".
    class FieldType;

private:
    Value& Make(int property);

    std::vector<Value> _values;
};

/// A shader with its values, shared by all renderers that look alike.
class Material final : public DataAsset {
    DESCRIBED_CLASS(Material, DataAsset);

public:
    Material() = default;
    /// A material made at run time, which belongs to the world until it is destroyed.
    static Material& Create(Shader* shader);

    Shader* GetShader() const { return _shader.Get(); }
    void SetShader(Shader* shader) { _shader = shader; }

    ShaderValues& Values() { return _values; }
    const ShaderValues& Values() const { return _values; }

    /// The texture used in place of the renderer's, or null.
    Texture* MainTexture() const;
    void SetMainTexture(Texture* texture);
    /// The part of the texture that is drawn: uv × scale + offset, with the scale in X and Y and the offset in Z and W.
    Vector4 MainTexturePlace() const;
    void SetMainTexturePlace(Vector2 scale, Vector2 offset);

private:
    Handle<Shader> _shader;
    ShaderValues _values;
};

} // namespace Engine
