// What else is known of how the phone draws. Nothing of it is real: whoever needs another one sets its fields.
#pragma once

namespace engine {

struct GraphicsChip {
    float averageScore = 10;   // of the whole phone
    float scoreUnscanned = 8;  // as its kind is known, without a look at this one
    bool hasHalfFloatTextures = true;
};
inline GraphicsChip graphicsChip;

}  // namespace engine
