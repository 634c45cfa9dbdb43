// The suppression: which stages of COMMON_EXPLOREBATTLE_INFO the player has won, and which rewards for his stars he has
// taken. A fight costs 20 oil, and takes heroes of the level that the stage recommends.
//     campaign.Begin(request, squads, help);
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

// The squads that were chosen for a fight, as its report shows them.
std::vector<game::answer::INFO_SQUAD> InTheirPlaces(const game::proto::List<game::proto::INFO_OBJID>& chosen,
                                                    const std::vector<game::answer::INFO_SQUAD>& squads);

class Campaign {
public:
    static constexpr game::ObjID kBattle{game::EnumCategory::FieldTask, 0, 98};  // the march id of every fight here
    static std::int64_t IronOf(std::int64_t stage);                              // that a win brings
    static std::int64_t OilFor(std::int64_t stage);                              // for one fight; 0: unknown stage
    void Begin(const game::proto::GS_EXPLORE_BATTLE_START_REQ& asked,
               const std::vector<game::answer::INFO_SQUAD>& squads, const Help& help);
    bool IsStronger() const { return m_isStronger; }  // than the stage's enemies
    double LostByWinner() const { return m_lostByWinner; }
    struct End {
        std::vector<game::answer::INFO_SQUAD> squads;  // who fought, with their places
        bool isFirst = false;                          // the first victory on this stage
    };
    End Finish(bool isWon);
    bool IsFighting() const { return m_isFighting; }
    const std::vector<game::answer::INFO_SQUAD>& Squads() const { return m_squads; }  // of the current fight
    std::int64_t Stage() const { return m_stage; }  // of the current fight, or of the last one
    bool MaySweep(std::int64_t stage) const { return m_won.contains(stage); }
    std::vector<game::ObjID> TakeReward(int step);  // none: already taken, or too few stars

    game::answer::INFO_BUILDING Record() const;  // the operation center, with these results

private:
    static constexpr int kStars = 3;
    std::int64_t m_stage = 0;
    bool m_isFighting = false, m_isStronger = false;
    double m_lostByWinner = 0;
    std::vector<game::answer::INFO_SQUAD> m_squads;
    std::set<std::int64_t> m_won;
    std::set<int> m_taken;  // steps whose reward was taken
};

}  // namespace peer
