// The players of a battle, as its screens show them.
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "core/EnumsFwd.h"
#include "core/ObjID.h"
#include "core/containers/HashMap.h"

namespace game {

struct BattleUserInfo {
    ObjID UserID;  // outside of replays, it is empty for enemies, also in the arena
    std::string GuildNick, Name;
    int Level = 0;
    std::uint64_t ImageID = 0;  // the player's own picture
    std::string PortraitRound;  // shown if there is no such picture
    std::string PortraitBig;
    bool PortraitBigIsTexture = false;  // true for a commander; else it is a sprite
    std::int64_t BeforeBattlePower = 0, AfterBattlePower = 0;
    std::vector<ObjID> OwnHeroes;
    int Rank = 0;
};

struct BattleTeam {
    int TroopCount = 0, SquadCount = 0;
    std::optional<BattleUserInfo> leader;
    HashMap<std::uint64_t, BattleUserInfo> users;  // by database id; filled only in replays

    bool IsRally() const { return users.size() > 1; }
    std::pair<std::int64_t, std::int64_t> BattlePower() const;  // of all users, before and after the battle
};

}  // namespace game
