// The arena, where players of all servers fight. So far only what listeners hear of a change.
#pragma once
#include <cstdint>
#include <map>
#include <vector>

#include "core/ObjID.h"
#include "events/GameEvent.h"

namespace game {

namespace proto {
struct INFO_PVP_DEF_DECK;
}

struct DATA_GLOBAL_PVP_BATTLE_TARGET_USER_DECK {  // who defends the opponent
    static constexpr std::string_view ID = GameEvent::ID::DATA_GLOBAL_PVP_BATTLE_TARGET_USER_DECK;
    struct HeroInfo {
        ObjID heroID;
        std::int32_t level = 0, gradeLevel = 0, gradePiece = 0;
    };
    DATA_GLOBAL_PVP_BATTLE_TARGET_USER_DECK() = default;
    explicit DATA_GLOBAL_PVP_BATTLE_TARGET_USER_DECK(const proto::INFO_PVP_DEF_DECK& record);

    std::map<std::int32_t, std::vector<HeroInfo>> deck;  // by part of the battle
    std::map<std::int32_t, std::int64_t> battlePower;
};

}  // namespace game
