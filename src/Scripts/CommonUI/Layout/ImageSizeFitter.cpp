/*
 * Resizes an image's rectangle along one axis from its sprite's proportions; without an image or a
 * sprite it changes nothing.
 */
#include "CommonUI/Layout/ImageSizeFitter.h"

#include "Engine/Data/Describe.h"
#include "Engine/Drawing/Sprite.h"

namespace Client {

using Engine::Axis;

DESCRIBE_CLASS(ImageSizeFitter)
{
    describe.Field("image", &ImageSizeFitter::_image).Field("keeps", &ImageSizeFitter::_fitType);
}

void ImageSizeFitter::UpdateImageSize()
{
    const Engine::Sprite* const sprite = _image ? _image->GetSprite() : nullptr;
    if (!sprite)
        return;
    const Engine::Vector2 pixels = sprite->Pixels().Size;
    const Axis kept = _fitType == FitType::Horizontal ? Axis::Horizontal : Axis::Vertical;
    Engine::Rectangle& rectangle = _image->GetRectangle();
    // A sprite of 200 × 100 pixels in a rectangle 300 wide, with the width kept, gets a height of
    // 100 * 300 / 200 = 150.
    rectangle.SetSize(Across(kept), Along(pixels, Across(kept)) * Along(rectangle.Size(), kept) / Along(pixels, kept));
}

} // namespace Client
