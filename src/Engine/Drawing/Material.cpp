/*
 * Keeps shader values in a list by property id, reads them from templates, and builds a material's
 * main texture and its place on that list. Writers go through Make, which finds an entry or
 * appends one, so an id occurs only once. Readers go through Find and choose their own fallback
 * for a missing entry.
 */
#include "Material.h"

#include "Engine/Core/Resources.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"

namespace Engine {

namespace {

// PainterChip looks up the same name, so a main texture set here also reaches a custom shader's
// sampler "_MainTex".
const int MainTextureId = PropertyId("_MainTex");
const int MainTexturePlaceId = PropertyId("_MainTexPlace");

// "1, 0.5 2" gives 1, 0.5 and 2. An empty text gives an empty list rather than an exception.
std::vector<float> ReadNumbers(const std::string& text)
{
    std::vector<float> numbers;
    const char* at = text.c_str();
    for (char* end = nullptr; *at; at = end) {
        numbers.push_back(std::strtof(at, &end));
        // Where no number begins, strtof leaves the end at the start. Without this check the loop
        // would never move on.
        if (end == at)
            throw TemplateException("\"" + text + "\" is neither a number nor a colour.");
        while (*end == ' ' || *end == ',')
            ++end;
    }
    return numbers;
}

} // namespace

class ShaderValues::FieldType final : public PlainType<ShaderValues> {
public:
    // Entries are added to those already there: a property that the template names is overwritten,
    // and the others keep their values.
    void Read(void* value, const TemplateValue& source, TemplateBuilder& builder) const override
    {
        ShaderValues& values = *static_cast<ShaderValues*>(value);
        for (const TemplateValue::Item& item : ItemsOf(source))
            ReadValue(values.Make(PropertyId(item.Name)), item.Value, builder);
    }

private:
    static void ReadValue(Value& value, const TemplateValue& source, TemplateBuilder& builder)
    {
        const char first = source.Text.empty() ? '\0' : source.Text[0];
        if (source.IsList) {
            // A list fills the four vectors as 16 floats in a row, so its sixth item becomes
            // Vectors[1].Y. Further items are dropped, and of each item only the first number
            // counts.
            float* numbers = &value.Vectors[0].X;
            for (size_t i = 0; i < std::min<size_t>(source.Items.size(), 16); ++i)
                numbers[i] = ReadNumbers(source.Items[i].Value.Text).at(0);
        } else if (const auto color = first == '#' ? Color::Parse(source.Text) : std::nullopt) {
            value.Vectors[0] = color->ToVector4();
        } else if (std::isdigit(first) || first == '-' || first == '.') {
            const std::vector<float> numbers = ReadNumbers(source.Text);
            // With fewer than four numbers, the remaining components keep what they had.
            std::copy_n(numbers.begin(), std::min<size_t>(numbers.size(), 4), &value.Vectors[0].X);
        } else {
            // Whatever isn't a list, a colour or a number names a texture, which the handle's own
            // type reads.
            TypeOf<Handle<Texture>>().Read(&value.Picture, source, builder);
        }
    }
};

DESCRIBE_CLASS(Material)
{
    describe.Field("shader", &Material::_shader).Field("values", &Material::_values);
}

const ShaderValues::Value* ShaderValues::Find(int property) const
{
    for (const Value& value : _values) {
        if (value.Property == property)
            return &value;
    }
    return nullptr;
}

// The reference holds only until the next Make, which may move the list as it grows.
ShaderValues::Value& ShaderValues::Make(int property)
{
    if (const Value* found = Find(property))
        return const_cast<Value&>(*found);
    return _values.emplace_back(Value {.Property = property});
}

void ShaderValues::SetVectors(int property, const std::array<Vector4, 4>& values)
{
    Make(property).Vectors = values;
}

void ShaderValues::SetTexture(int property, Texture* texture)
{
    Make(property).Picture = texture;
}

Vector4 ShaderValues::GetVector(int property) const
{
    const Value* value = Find(property);
    return value ? value->Vectors[0] : Vector4();
}

Color ShaderValues::GetColor(int property) const
{
    const Vector4 value = GetVector(property);
    return {value.X, value.Y, value.Z, value.W};
}

Texture* ShaderValues::GetTexture(int property) const
{
    const Value* value = Find(property);
    return value ? value->Picture.Get() : nullptr;
}

Material& Material::Create(Shader* shader)
{
    Material& material = World::Current().Resources().Own(std::make_unique<Material>());
    material.SetShader(shader);
    return material;
}

Texture* Material::MainTexture() const
{
    return _values.GetTexture(MainTextureId);
}

void Material::SetMainTexture(Texture* texture)
{
    _values.SetTexture(MainTextureId, texture);
}

Vector4 Material::MainTexturePlace() const
{
    const ShaderValues::Value* place = _values.Find(MainTexturePlaceId);
    // An unset place must leave uv as it is. GetVector's zeros would draw the whole shape with a
    // single point of the texture.
    return place ? place->Vectors[0] : Vector4 {1, 1, 0, 0};
}

void Material::SetMainTexturePlace(Vector2 scale, Vector2 offset)
{
    // A scale of (0.5, 0.5) with an offset of (0.5, 0) shows u from 0.5 to 1 and v from 0 to 0.5.
    _values.SetVector(MainTexturePlaceId, {scale.X, scale.Y, offset.X, offset.Y});
}

} // namespace Engine
