// While nothing moves, a phone leaves out frames that would show the same again. Who counts frames to learn how quick
// it is takes that time off.
#pragma once

namespace engine {

inline double restedSeconds = 0;  // so far

}  // namespace engine
