#pragma once

#include "Engine/Drawing/Camera.h"
#include "Engine/Interface/Graphic.h"

namespace Client {

/// Where the objects' origin is placed: a little above the lower edge, or in the middle.
DEFINE_ENUM(ObjectImageAnchor, Bottom, Center);

/// Shows objects of the world on a canvas, like the figure of a monster. Its own camera draws them into a texture as
/// large as the rectangle. They are on layer 10, which the cameras of scenes leave out.
class ObjectImage : public Engine::Graphic, public Engine::ResizeListener {
    DESCRIBED_CLASS(ObjectImage, Engine::Graphic);

public:
    Engine::SceneObject& InstantiateToImage(const Engine::SceneObject& thing);
    void ClearInstances();
    const Support::List<Engine::Handle<Engine::SceneObject>>& Instances() const { return _instances; }

    // In units of the world.

    void SetPosition(Engine::Vector2 position);
    void SetScale(Engine::Vector2 scale);
    void SetRotation(Engine::Vector3 degrees);

    Engine::Texture* MainTexture() override { return _target.Get(); }

protected:
    void OnResized() override { Refresh(); }
    void OnDestroy() override;
    void FillMesh(Engine::Mesh& mesh) override;

private:
    void EnsureStructure();
    void Refresh();
    void RefreshTarget();
    void RefreshTransforms();
    float CanvasScale() const;

    ObjectImageAnchor _anchor {};
    Engine::Vector2 _position;
    Engine::Vector2 _scale = Engine::Vector2::One;
    Engine::Vector3 _rotation;

    Engine::Handle<Engine::Camera> _camera;
    Engine::Handle<Engine::SceneObject> _adjustmentsContainer;
    Engine::Handle<Engine::RenderTexture> _target;
    Support::List<Engine::Handle<Engine::SceneObject>> _instances;
};

/// Shows one template.
class TemplateImage final : public ObjectImage {
    DESCRIBED_CLASS(TemplateImage, ObjectImage);

public:
    /// Null shows nothing.
    void SetTemplate(const Engine::SceneObject* shown);

protected:
    void OnStart() override { Show(); }

private:
    void Show();

    Engine::Handle<const Engine::SceneObject> _template;
    Engine::Handle<const Engine::SceneObject> _shown;
};

} // namespace Client
