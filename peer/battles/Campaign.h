// The suppression: how well the player has won its stages, as COMMON_EXPLOREBATTLE_INFO lists them, and what all his
// stars have brought. Each takes 20 oil, and heroes of the levels that it asks for.
//     campaign.Begin(request, squads);
//     const auto end = campaign.Finish(isWon);
#pragma once
#include <map>
#include <optional>
#include <set>
#include <vector>

#include "net/answer/INFO_BUILDING.h"
#include "net/answer/INFO_SQUAD.h"
#include "net/proto/GS_EXPLORE.h"
#include "peer/player/Power.h"

namespace peer {

// Those who were chosen for a fight that is shown, as it reports them.
std::vector<game::answer::INFO_SQUAD> InTheirPlaces(const game::proto::List<game::proto::INFO_OBJID>& chosen,
                                                    const std::vector<game::answer::INFO_SQUAD>& squads);

class Campaign {
public:
    static constexpr game::ObjID kBattle{game::EnumCategory::FieldTask, 0, 98};  // the march of each
    static std::int64_t IronOf(std::int64_t stage);                              // that a win there brings
    static std::int64_t OilFor(std::int64_t stage);                              // for each time; 0 for an unknown one
    void Begin(const game::proto::GS_EXPLORE_BATTLE_START_REQ& asked,
               const std::vector<game::answer::INFO_SQUAD>& squads, const Help& help);
    bool IsStronger() const { return m_isStronger; }  // than the enemies there
    double LostByWinner() const { return m_lostByWinner; }
    struct End {
        std::vector<game::answer::INFO_SQUAD> squads;  // who fought, in their places
        bool isFirst = false;                          // of his victories there
    };
    End Finish(bool isWon);
    bool IsFighting() const { return m_isFighting; }
    const std::vector<game::answer::INFO_SQUAD>& Squads() const { return m_squads; }  // who fight there
    std::int64_t Stage() const { return m_stage; }                                    // where he fights, or did last
    bool MaySweep(std::int64_t stage) const { return m_won.contains(stage); }
    std::vector<game::ObjID> TakeReward(int step);  // none: he has it, or too few stars

    game::answer::INFO_BUILDING Record() const;  // an operation center's

private:
    static constexpr int kStars = 3;
    std::int64_t m_stage = 0;
    bool m_isFighting = false, m_isStronger = false;
    double m_lostByWinner = 0;
    std::vector<game::answer::INFO_SQUAD> m_squads;
    std::set<std::int64_t> m_won;
    std::set<int> m_taken;  // rewards
};

}  // namespace peer
