// Sounds of the user interface.
#pragma once

#include <memory>
#include <string_view>

namespace engine {
class Button;
class Component;
class Toggle;
}  // namespace engine

namespace media {
class AudioData;
}

namespace ui {

// Every button and toggle on the component's object and below it clicks from now on.
void AddAudioEvents(const engine::Component& behaviour);
// Also makes one whose listeners were removed click again.
void AddAudioEvent(engine::Button& button, const std::shared_ptr<media::AudioData>& audioData);
void AddAudioEvent(engine::Button& button, std::string_view audioName);
void AddAudioEvent(engine::Toggle& toggle, const std::shared_ptr<media::AudioData>& audioData);
void AddAudioEvent(engine::Toggle& toggle, std::string_view audioName);

void PlaySfx(const std::shared_ptr<media::AudioData>& audioData);
void PlaySfx(std::string_view audioName);
// For clicks of things that are no buttons.
void PlayClick();

}  // namespace ui
