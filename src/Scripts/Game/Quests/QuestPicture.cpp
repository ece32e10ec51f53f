/*
 * Paints a quest's picture from its client data: two images take a colour each, and the land takes
 * the panel graphic.
 */
#include "QuestPicture.h"

#include "Engine/Data/Describe.h"

namespace Client {

DESCRIBE_CLASS(QuestPicture)
{
    describe.Field("sky", &QuestPicture::_sky)
        .Field("horizon", &QuestPicture::_horizon)
        .Field("land", &QuestPicture::_land);
}

void QuestPicture::Show(const QuestClientData& quest) const
{
    _sky->SetColor(quest.BackgroundColor);
    _horizon->SetColor(quest.CheckerboardColor);
    _land->SetSprite(quest.PanelGraphic());
}

} // namespace Client
