// Where the player last fought in explore battles: the last chapter, and the last stage of each. Kept on his device.
#pragma once
#include <cstdint>

#include "core/EnumsFwd.h"

namespace game {
namespace gen {
struct COMMON_EXPLOREBATTLE_INFO_STAGE;
}

std::int64_t LatestChapter();  // a row of CLIENT_EXPLOREBATTLE_INFO; 0: none yet
void KeepLatestChapter(std::int64_t kind);
// The last stage in the chapter, or else its first; -1: the chapter has no stages.
std::int64_t LatestStage(EnumExploreBattleType type, std::int64_t chapter);
void KeepLatestStage(const gen::COMMON_EXPLOREBATTLE_INFO_STAGE& stage);

}  // namespace game
