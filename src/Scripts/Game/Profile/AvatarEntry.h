/*
 * Pairs the data of one selectable avatar with the cell that draws it. The configuration keeps the
 * avatar id, highlight and click callback, and SetConfiguration applies them to the cell's
 * widgets.
 */
#pragma once

#include "CommonUI/Buttons/QorButton.h"
#include "CommonUI/Lists/PooledGridScroll.h"
#include "GameLogic/Ids.h"

namespace Client {

class ProfileClientConfiguration;

/// An avatar that the player may choose.
class AvatarGridItemConfiguration final : public IGridScrollEntryConfig {
public:
    int Width() const override { return 100; }
    int Height() const override { return 100; }
    const Engine::SceneObject& Template() const override { return *CellTemplate; }

    Engine::Handle<const Engine::SceneObject> CellTemplate;
    // The field has the same name as its type, so the type needs its namespace here.
    Engine::Handle<Client::ProfileClientConfiguration> ProfileClientConfiguration;
    GameLogic::AvatarConfigId AvatarId;
    std::function<void(const GameLogic::AvatarConfigId&)> OnClick;
    // Kept here as well as in the cell, so that a cell filled later shows the right state.
    bool IsHighlighted = false;
};

/// The cell that shows it.
class AvatarEntry final : public Engine::Component, public IGridScrollEntry<AvatarGridItemConfiguration> {
    DESCRIBED_CLASS(AvatarEntry, Engine::Component);

public:
    void SetConfiguration(const Support::Ref<AvatarGridItemConfiguration>& config) override;
    void SetHighlighted(bool isHighlighted) const { _highlight->SetActive(isHighlighted); }

private:
    Engine::Handle<Engine::Image> _avatar;
    Engine::Handle<Engine::SceneObject> _highlight;
};

} // namespace Client
