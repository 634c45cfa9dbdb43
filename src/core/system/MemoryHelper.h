// Tells whether the phone has enough free memory. When it hasn't, the game frees what it only keeps for later.
#pragma once
#include "engine/Device.h"

namespace game {

class MemoryHelper {  // all in MB
public:
    static constexpr int MinimumCapacityMB = 120;  // enough to switch between territory and field
    static constexpr int HardCapacityMB = 150;

    static int GetTotalMemory() { return engine::device().memoryMB; }
    static int GetAvailableMemory() { return engine::device().freeMemoryMB; }
    static int GetMonoMemory() { return static_cast<int>(engine::usedMemory() >> 20); }  // used by the program
    static int GetMonoHeapMemory();                                                      // reserved by its heap
    static bool IsEnoughMemory(int capacityMB) { return capacityMB < GetAvailableMemory(); }
};

}  // namespace game
