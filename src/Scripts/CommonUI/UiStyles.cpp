/*
 * Loads the shared style asset by its path and looks colours up by their CommonColor in the table
 * that the asset describes as "commonColors".
 */
#include "CommonUI/UiStyles.h"

#include "Engine/Core/Resources.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"

namespace Client {

DESCRIBE_CLASS(UiStyles)
{
    describe.Field("commonColors", &UiStyles::_commonColors);
}

const UiStyles& UiStyles::Instance()
{
    return *Engine::Handle(Engine::World::Current().Resources().LoadForGood<UiStyles>("UiStyles/UiStyles"));
}

const Engine::Color& UiStyles::GetCommonColor(CommonColor color) const
{
    return _commonColors[color];
}

} // namespace Client
