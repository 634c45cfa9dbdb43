// The battle library: it computes each battle, and the server computes it again. It is asked by the names that it
// exports, which BattleEntries.def lists, and answers by the callbacks of BattleCallbacks.def meanwhile:
//     BattleAPI::Battle_UpdateCombat(&combatID, milliseconds);
// It doesn't come with the client's sources. Without it the game runs, but no battle begins.
#pragma once
#include <utility>

#include "world/battle/BattleRecords.h"

namespace game::BattleAPI {

void Init();         // tells it of the callbacks, once; the log says when there is no library
bool IsAvailable();  // it was found by Init

std::int64_t EngineVersion();  // 0 without it

void* Entry(const char* name);  // throws when it can't be found

#define ENTRY(name, ...)                                                                         \
    template <class... A>                                                                        \
    bool name(A&&... arguments) {                                                                \
        static auto* const call = reinterpret_cast<std::int32_t (*)(__VA_ARGS__)>(Entry(#name)); \
        return call(std::forward<A>(arguments)...) != 0;                                         \
    }
#include "world/battle/BattleEntries.def"
#undef ENTRY

}  // namespace game::BattleAPI
