// Does not do as he is told: now and then he buys what he likes, pays only half, makes, trades and
// orders whatever is offered, and walks away from all of it. Else he follows the story.
#pragma once

#include <random>

#include "tests/shell/story_player.h"

class CuriousPlayer final : public StoryPlayer {
 public:
  CuriousPlayer(const std::filesystem::path& dataFolder, std::mt19937& chance);

  // Wants to get on now.
  bool isSerious = false;

  void Act();
  // What the game leaves open: where to go, or where to get what he lacks. Else empty.
  std::string FindQuestion();

 private:
  int Below(size_t count) { return static_cast<int>(_chance() % count); }
  void ChooseWhim();
  // Whatever can be tapped, for the good or not.
  void Fiddle();

  std::mt19937& _chance;
  size_t _diligence;  // seconds that he follows the story at most
  enum class Whim { None, Pay, Use, Stroll, Rest } _whim = Whim::None;
  float _whimEnds = 0;
  core::Uid _thing;
  engine::Vector3 _place;
};
