// The secrets of a player's base: missions for his heroes, which COMMON_UNIT_MISSION_INFO lists, and a weapon that
// helps his soldiers for a while.
//     if (const auto begun = service.Begin(request, now)) …
#pragma once
#include <optional>
#include <vector>

#include "net/answer/INFO_BUILDING.h"
#include "net/answer/INFO_ITEM.h"
#include "net/answer/INFO_TIMEDTASK.h"
#include "net/answer/INFO_UNIT.h"
#include "net/proto/GS_UNIT.h"
#include "peer/base/Builder.h"
#include "peer/player/Buffs.h"

namespace peer {

class SecretService {
public:
    // Times are game time in milliseconds.
    game::answer::INFO_BUILDING Center(int level) const;
    std::optional<game::answer::INFO_UNIT_MISSION> Begin(const game::proto::GS_UNIT_MISSION_REQ& asked,
                                                         std::int64_t now);  // none: it isn't offered
    bool CallBack(const game::ObjID& mission);                               // false: no such mission is under way
    bool Complete(std::int64_t now);  // true: a mission has ended since the last call
    struct Spoils {
        std::vector<game::ObjID> rewards, bonus;  // resources, and points for the weapon's finds
    };
    // None: the heroes aren't back.
    std::optional<Spoils> Reward(const game::ObjID& mission, std::int64_t now, const Buffs& buffs);
    Price PriceOfOthers(std::int64_t now) const;
    void OfferOthers(std::int64_t now);

    game::answer::INFO_ITEM Weapon() const;
    std::optional<game::answer::INFO_TIMEDTASK> Use(const game::ObjID& weapon, std::int64_t now,
                                                    const Buffs& buffs);     // none: the weapon rests
    std::vector<game::answer::INFO_TIMEDTASK> Work(std::int64_t now) const;  // the weapon's task, while it works
    std::vector<game::ObjID> BuffsOfWeapon(std::int64_t now) const;          // empty unless the weapon works

private:
    static std::vector<game::ObjID> FirstFinds();
    game::answer::INFO_TIMEDTASK Task() const;
    int Level() const;  // of the weapon
    void AddPoints(const game::ObjID& find);
    std::vector<game::answer::INFO_UNIT_MISSION> m_begun;
    std::vector<game::ObjID> m_finds = FirstFinds();  // with points in Value1 and levels in Value2
    int m_missions = 0, m_renewals = 0, m_uses = 0;
    std::size_t m_firstOffer = 0;  // the row of the mission table with which the offers begin
    std::int64_t m_renewTime = 0, m_useTime = 0, m_worksUntil = 0, m_restUntil = 0;
};

}  // namespace peer
