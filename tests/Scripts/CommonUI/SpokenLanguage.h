#pragma once

#include "Engine/HeadlessWorld.h"
#include "QorCore/Language/Language.h"

namespace Client {

/// Sets the language of the world's device. The name "Longer" means English with texts that are a third longer, to see
/// whether screens have room for other languages.
void SpeakLanguage(Engine::HeadlessWorld& world, const std::string& name);

} // namespace Client
