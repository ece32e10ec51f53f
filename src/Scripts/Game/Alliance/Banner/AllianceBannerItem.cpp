/*
 * Draws one cell of a banner list, where the configuration entry chooses between image and empty
 * state, and the phase sets size and opacity.
 */
#include "AllianceBannerItem.h"

#include "Engine/Data/Describe.h"
#include "QorCore/Tools/MathUtils.h"
#include "QorCore/UI/UiTools.h"

namespace Client {

DESCRIBE_CLASS(AllianceBannerItem)
{
    describe.Field("image", &AllianceBannerItem::_image)
        .Field("shape", &AllianceBannerItem::_imageShape)
        .Field("scaler", &AllianceBannerItem::_scaler)
        .Field("none", &AllianceBannerItem::_emptyState)
        .Field("spacing", &AllianceBannerItem::_spacing);
}

void AllianceBannerItem::UpdateConfiguration(const BannerImageClientData& data)
{
    const bool isNone = data.Id == AllianceClientConfiguration::NoSymbol;
    _image->SetSprite(data.Image.Get());
    _imageShape->UpdateImageSize();
    // An entry with another id but no image shows neither the image nor the empty state.
    _image->SetEnabled(data.Image && !isNone);
    _emptyState->SetActive(isNone);
}

void AllianceBannerItem::SetPhase(float phase)
{
    // At phase 1 the cell is twice as large as at phase 0.
    const float scale = QorCore::MathUtils::Map(phase, 0, 1, 0.3f, 0.6f);
    _scaler->Object().SetLocalScale({scale, scale, 1});
    QorCore::UiTools::SetAlpha(*_image, QorCore::MathUtils::Map(phase, 0, 1, 0.5f, 0.9f));
}

} // namespace Client
