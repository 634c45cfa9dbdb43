/*
 * Adds the heap's ordinary and separately mapped memory, in whole MB, rounded down.
 */
#include "core/system/MemoryHelper.h"

#include <malloc.h>

namespace game {

int MemoryHelper::GetMonoHeapMemory() {
    const auto facts = ::mallinfo2();
    return static_cast<int>((facts.arena + facts.hblkhd) >> 20);
}

}  // namespace game
