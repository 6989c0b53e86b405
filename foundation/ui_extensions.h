// Short forms for pictures and texts.
#pragma once

namespace foundation {

template <class Image>
void SetAlpha(Image& image, float alpha) {
  image.Color(image.Color().WithAlpha(alpha));
}

}  // namespace foundation
