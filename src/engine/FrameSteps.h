// What the other parts of the engine do in each frame. Only Frame.cpp calls it.
#pragma once
#include <cstddef>

namespace engine {

void processTouches();
void updateTweens();
void updateTimers();
void updateAnimators();
void updateAnchors();

// Used by `reset` of Test.h.
void resetFrame();
void resetRoutines();
void resetTouches();
void resetTweens();
void resetTimers();
void resetDevice();
void resetPlugins();
void resetAssets();

// Used by `running` of Test.h.
std::size_t countRoutines();
std::size_t countTimers();
std::size_t countTweens();

}  // namespace engine
