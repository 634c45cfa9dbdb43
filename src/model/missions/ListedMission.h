// A mission as windows and events list it, whether the player already has it or not.
//     ListedMission mission = Listed(*row);
//     mission.isOpen = User::UserLevel() >= neededLevel;  // what it requires depends on the list
#pragma once
#include "model/missions/MissionContainer.h"

namespace game {

struct ListedMission {
    const MissionRow* row = nullptr;  // never null
    ObjID id = {};                    // the player's own mission; empty while he doesn't have it
    EnumMissionState state{};
    bool isOpen = true;  // the player may do it and, once it is done, take its reward
    std::int64_t count = 0, most = 0;

    std::int64_t Kind() const;
    std::uint64_t ContentID() const;
    bool IsDone() const;  // with its reward taken or not
    bool Waits() const;   // its reward can be taken now
    bool IsTaken() const;
    ObjID Reward() const;                   // only the first one
    std::string KindForDevelopers() const;  // shown after the mission's name; empty unless switched on
    bool operator==(const ListedMission&) const = default;
};
ListedMission Listed(const MissionRow& row);
// The missions of an event, with isOpen by their requirements. Missions that aren't in the table are left out.
std::vector<ListedMission> MissionsOf(const std::vector<ObjID>& missions);

}  // namespace game
