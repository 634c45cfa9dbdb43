/*
 * Watches a battle, the view through the scope and the machine gun, and puts into words what has
 * changed since the last look. Each class keeps a small picture of that look, replaces it with the
 * new one, and speaks when the two differ in a way that matters. When its battle or view is gone,
 * it drops what marks the old one, so that the next begins afresh. The classes share no state;
 * AllNews() makes them through the list at the end.
 */
#include <algorithm>
#include <cmath>
#include <optional>

#include "core/Enums.h"
#include "core/text/Format.h"
#include "engine/Frame.h"
#include "model/User.h"
#include "model/missions/SniperModeContainer.h"
#include "terminal/news/News.h"
#include "terminal/words/Said.h"
#include "world/battle/BattleContainer.h"
#include "world/battle/BattleManager.h"
#include "world/battle/BattleSkillManager.h"
#include "world/modes/MachineGunViewManager.h"
#include "world/modes/SniperViewManager.h"

namespace game {

static std::int64_t HealthLeft(TeamSide side) {  // in percent
    // 0.004 would round to 0 and becomes 1; 0.996 rounds to 100.
    const auto ratio = BattleContainer::Instance().GetTeamHealthInfo(side).Ratio01();
    return ratio > 0 ? std::max(std::lround(ratio * 100), 1L) : 0;  // at least 1 while anybody is left
}
class FightNews final : public News {
public:
    void Update(const Listener& player) override {
        // The empty course makes the next battle count as new, even if it opens with the same
        // sentence.
        if (BattleContainer::Instance().GetAllUnits().empty()) return m_course.clear();
        const BattleInfo& battle = BattleManager::Info();
        const bool goesOn = battle.WinTeamID.IsEmpty();
        const bool isOfOthers = BattleManager::IsReplayMode() && battle.ReplayHostUserID != User::UserID();
        const std::string course = goesOn                                    ? "The fight begins."
                                   : isOfOthers                              ? "The fight is over."
                                   : battle.WinTeamID == battle.PlayerTeamID ? "You have won the fight."
                                                                             : "You have lost the fight.";
        // The sentence itself is the state: it is told when it differs from the last one, so the
        // updates in between stay silent.
        const bool isNew = std::exchange(m_course, course) != course;
        if (isNew && !goesOn) return TellHealth(player, course);
        if (isNew) {
            player.tell(Said(course));
            m_isSkillOnItsWay = false;  // from the fight before
        }
        const bool attacks = BattleManager::GetPlayerTeamSide() == TeamSide::TEAM_SIDE_ATTACKER;
        // Renewed at each update that comes this far, so a fall is measured from the last look,
        // not from the use of the skill.
        const std::int64_t left = HealthLeft(attacks ? TeamSide::TEAM_SIDE_DEFENDER : TeamSide::TEAM_SIDE_ATTACKER),
                           before = std::exchange(m_enemiesLeft, left);
        const int used = BattleSkillManager::UsedSkills;
        // A changed count only sets the flag; a later update tells the strike. If the count goes
        // from 2 to 3 with 80 % left, the news comes once 79 % or less is seen. A count back at 0
        // clears the flag.
        if (std::exchange(m_skills, used) != used) {  // the battle uses the skill in its next step
            m_isSkillOnItsWay = used > 0;
        } else if (goesOn && m_isSkillOnItsWay && left < before) {
            m_isSkillOnItsWay = false;
            TellHealth(player, "The skill strikes.");
        }
    }

private:
    static void TellHealth(const Listener& player, std::string_view news) {
        player.tell(*Format(Said("{0} The attackers have {1} % of their health left, the defenders {2} %."), Said(news),
                            HealthLeft(TeamSide::TEAM_SIDE_ATTACKER), HealthLeft(TeamSide::TEAM_SIDE_DEFENDER)));
    }
    std::string m_course;
    int m_skills = 0;                // how many were used
    bool m_isSkillOnItsWay = false;  // the last skill hasn't struck yet
    std::int64_t m_enemiesLeft = 0;  // percent of their health
};

// Only the view through the scope shows whether a shot has hit.
class ShotNews final : public News {
public:
    void Update(const Listener& player) override {
        // Forgetting here keeps targets that come or go while the player isn't zoomed in from
        // being taken for hits.
        if (!SniperViewManager::IsZoomIn()) return m_range.reset();
        Range range{.bullets = SniperViewManager::GetBullets().loaded};
        for (const auto& target : User::SniperModeContainer().GetAllTargets()) {
            ++range.targets;
            range.hitPoints += target.unit.Value1();
        }
        // The first look is compared with itself, so it finds no spent bullet and stays silent.
        const Range before = std::exchange(m_range, range).value_or(range);
        if (range.bullets >= before.bullets) return;
        // With two targets of 30 and 50 points, a sum that goes from 80 to 50 is a hit if both
        // still stand. One target fewer is a fall, which is asked first below, as it can lower the
        // sum, too.
        const bool falls = range.targets < before.targets, hits = range.hitPoints < before.hitPoints;
        player.tell(Said(falls && range.targets == 0 ? "You have hit the last one. Others come later."
                         : falls                     ? "It falls. Zoom out to aim at another one."
                         : hits                      ? "A hit, but it still stands."
                                                     : "You have hit nobody."));
    }

private:
    struct Range {
        std::int64_t bullets = 0, targets = 0, hitPoints = 0;
    };
    std::optional<Range> m_range;
};

class BurstNews final : public News {  // hits of the machine gun, once it is silent
public:
    void Update(const Listener& player) override {
        if (!MachineGunViewManager::IsPlaying()) return m_burst.reset();
        const int bullets = MachineGunViewManager::Bullets(), kills = MachineGunViewManager::GetScore().kills;
        if (!m_burst) m_burst = {.bullets = bullets, .kills = kills};
        const double now = engine::frame().realTime;
        // Each loss of bullets starts the wait anew; a higher number is only stored.
        if (bullets < std::exchange(m_burst->bullets, bullets)) m_burst->firedAt = now;
        // Shots seen at 12.0 and 12.3 are told together, from 12.8 on.
        if (m_burst->firedAt == 0 || now < m_burst->firedAt + 0.5) return;
        const int hit = kills - m_burst->kills;
        player.tell(hit > 0 ? *Format(Said("You have shot {0}."), hit) : Said("You have shot nobody. Others come by."));
        // This sets firedAt back to 0, so a burst is told once, and the next one counts its kills
        // from here.
        m_burst = {.bullets = bullets, .kills = kills};
    }

private:
    struct Burst {
        int bullets = 0, kills = 0;  // bullets: left now; kills: before the burst
        double firedAt = 0;
    };
    std::optional<Burst> m_burst;
};

extern const std::vector<NewsMaker> kBattlesNews = {Make<FightNews>, Make<ShotNews>, Make<BurstNews>};

}  // namespace game
