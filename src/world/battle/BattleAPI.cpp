/*
 * Loads the battle library on first use and guards the calls into it. Each call holds an UnderWay,
 * and their count tells DestroyManager whether the library is still running; if so, the
 * destruction waits for the outermost call to end.
 */
#include "world/battle/BattleAPI.h"

#include <stdexcept>
#include <string>

#include "core/QDebug.h"
#include "core/system/NativeDll.h"
#include "world/battle/BattleCallbacks.h"

namespace game {

static void* Library() {
    // A failed load is kept as well, so it isn't tried again.
    static void* const library = NativeDll::LoadLibrary("libBattle.so");
    return library;
}
bool BattleAPI::IsAvailable() {
    return Library() != nullptr;
}
void* BattleAPI::Entry(const char* name) {
    if (void* const entry = NativeDll::GetProcAddress(Library(), name)) return entry;
    throw std::runtime_error(std::string("the battle library has no ") + name);
}

void BattleAPI::Init() {
    static bool initialized = false;
    if (std::exchange(initialized, true)) return;
    if (IsAvailable()) {
        RegisterBattleCallbacks();
    } else {
        QDebug::LogError("There is no battle library: no battle can be entered.");
    }
}

std::int64_t BattleAPI::EngineVersion() {
    std::int64_t version = 0;
    if (IsAvailable()) Battle_GetEngineVersion(&version);
    return version;
}

// A callback can end the battle. The library then destroys its manager only after all calls have returned.
static int s_calls = 0;
static bool s_destroyLater = false;

BattleAPI::UnderWay::UnderWay() {
    ++s_calls;
}
BattleAPI::UnderWay::~UnderWay() {
    // With a call inside a callback the count goes 2, 1, 0, and only 0 destroys. The flag is
    // cleared first, so the destruction happens once.
    if (--s_calls == 0 && std::exchange(s_destroyLater, false)) DestroyManager();
}
bool BattleAPI::IsEnding() {
    return s_destroyLater;
}
void BattleAPI::DestroyManager() {
    if (s_calls > 0) {
        s_destroyLater = true;
    } else if (IsAvailable()) {
        Battle_DestroyManager();
    }
}

}  // namespace game
