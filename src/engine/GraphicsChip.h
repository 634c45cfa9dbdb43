// More about the phone's graphics than Device.h has. The chip is simulated: set the fields to get another one.
#pragma once

namespace engine {

struct GraphicsChip {
    float averageScore = 10;   // of the whole phone
    float scoreUnscanned = 8;  // known for the chip's model, without measuring this one
    bool hasHalfFloatTextures = true;
};
inline GraphicsChip graphicsChip;

}  // namespace engine
