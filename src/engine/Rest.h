// While nothing moves, a phone skips frames that would show the same picture again. Code that measures the frame rate
// has to subtract that time.
#pragma once

namespace engine {

inline double restedSeconds = 0;  // since the start of the program

}  // namespace engine
