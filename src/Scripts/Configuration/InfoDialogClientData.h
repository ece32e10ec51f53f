#pragma once

#include "Engine/Core/Asset.h"
#include "Engine/Core/SceneObject.h"
#include "Support/List.h"

namespace Client {

/// The pages of an information dialog, from "Configuration/InfoDialogData".
class InfoDialogClientData final : public Engine::DataAsset {
    DESCRIBED_CLASS(InfoDialogClientData, Engine::DataAsset);

public:
    Support::List<Engine::Handle<Engine::SceneObject>> Pages;
};

} // namespace Client
