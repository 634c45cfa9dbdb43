// Where the player fought last: in which chapter, and in each of them at which stage. Kept on his device.
#pragma once
#include <cstdint>

#include "core/EnumsFwd.h"

namespace game {
namespace gen {
struct COMMON_EXPLOREBATTLE_INFO_STAGE;
}

std::int64_t LatestChapter();  // a row of CLIENT_EXPLOREBATTLE_INFO; 0: none yet
void KeepLatestChapter(std::int64_t kind);
std::int64_t LatestStage(EnumExploreBattleType type, std::int64_t chapter);  // else its first; -1: it has none
void KeepLatestStage(const gen::COMMON_EXPLOREBATTLE_INFO_STAGE& stage);

}  // namespace game
