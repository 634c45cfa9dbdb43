// A mission as windows and events list it, whether the player has got it yet or not.
//     ListedMission mission = Listed(*row);
//     mission.isOpen = User::UserLevel() >= neededLevel;  // what it requires depends on the list
#pragma once
#include "model/missions/MissionContainer.h"

namespace game {

struct ListedMission {
    const MissionRow* row = nullptr;  // never null
    ObjID id = {};                    // the player's own; empty while he hasn't got it
    EnumMissionState state{};
    bool isOpen = true;  // he may do it and, once it is done, take its reward
    std::int64_t count = 0, most = 0;

    std::int64_t Kind() const;
    std::uint64_t ContentID() const;
    bool IsDone() const;  // with its reward taken or not
    bool Waits() const;   // he can take its reward
    bool IsTaken() const;
    ObjID Reward() const;                   // the first one
    std::string KindForDevelopers() const;  // after its name; empty unless they want to see it
    bool operator==(const ListedMission&) const = default;
};
ListedMission Listed(const MissionRow& row);
// Of an event, with what they require. Those that no table knows are left out.
std::vector<ListedMission> MissionsOf(const std::vector<ObjID>& missions);

}  // namespace game
