#pragma once

#include "Engine/Drawing/Shader.h"

namespace Client {

/// Property ids of the shaders of monsters: the flash, and an effect with its phase.
struct ShaderPropertyId {
    static inline const int Effect = Engine::PropertyId("_Effect");
    static inline const int EffectPhase = Engine::PropertyId("_EffectPhase");
    static inline const int FlashPhase = Engine::PropertyId("_FlashPhase");
};

/// Property ids of the mask of lessons and of the ranges of towers and spells.
struct ShaderProperty {
    static inline const int Scale = Engine::PropertyId("_Scale");
    static inline const int Circle = Engine::PropertyId("_Circle");
    static inline const int Square = Engine::PropertyId("_Square");
    static inline const int Directional = Engine::PropertyId("_Directional");
    static inline const int AngleA = Engine::PropertyId("_AngleA");
    static inline const int AngleB = Engine::PropertyId("_AngleB");
    static inline const int PointInfo = Engine::PropertyId("_PointInfo");
    static inline const int Width = Engine::PropertyId("_Width");
    static inline const int Height = Engine::PropertyId("_Height");
    static inline const int Radius = Engine::PropertyId("_Radius");
};

} // namespace Client
