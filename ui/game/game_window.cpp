/*
 * Adds a sound to showing and hiding a pop-up, each after the base class has done its part.
 */
#include "ui/game/game_window.h"

#include "media/audio/audio_names.h"
#include "ui/widgets/audio_extensions.h"

namespace ui {

void APopUpGameWindow::Show() {
  AGameWindow::Show();
  PlaySfx(media::AudioNames::POP_UP_OPEN);
}

void APopUpGameWindow::Hide() {
  AGameWindow::Hide();
  PlaySfx(media::AudioNames::POP_UP_CLOSE);
}

}  // namespace ui
