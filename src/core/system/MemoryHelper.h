// Whether the phone still has room: what is merely kept for later is freed when it hasn't.
#pragma once
#include "engine/Device.h"

namespace game {

class MemoryHelper {  // all in MB
public:
    static constexpr int MinimumCapacityMB = 120;  // on the way between the territory and the field
    static constexpr int HardCapacityMB = 150;

    static int GetTotalMemory() { return engine::device().memoryMB; }
    static int GetAvailableMemory() { return engine::device().freeMemoryMB; }
    static int GetMonoMemory() { return static_cast<int>(engine::usedMemory() >> 20); }  // what the program uses
    static int GetMonoHeapMemory();                                                      // what it holds for that
    static bool IsEnoughMemory(int capacityMB) { return capacityMB < GetAvailableMemory(); }
};

}  // namespace game
