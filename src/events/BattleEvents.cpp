/*
 * Turns the server's battle result into plain values for the result windows and sums its rewards.
 * The constructor copies the outcome and the five reward lists, then walks squads, heroes and
 * units, repeating the squad's data on each of its heroes. MergeRewards reads those copied lists
 * later and leaves them unchanged.
 */
#include "events/BattleEvents.h"

#include <algorithm>

#include "net/messages/Take.h"
#include "net/proto/INFO_FIELD.h"
#include "net/proto/INFO_FIRST.h"
#include "net/proto/INFO_HERO.h"
#include "net/proto/INFO_SQUAD.h"
#include "net/proto/INFO_UNIT.h"

namespace game {

// BattleType and RemainHP aren't taken from the message and keep their defaults.
BATTLE_FINISHI_RESULT::BATTLE_FINISHI_RESULT(const proto::INFO_FIELD_BATTLE_RESULT& result, std::int64_t clientCheckSum,
                                             std::int64_t serverCheckSum)
    : bWin(result.WinSide() == result.TeamSide()),
      bFirstKill(result.IsFirstKill()),
      bFirstBuff(result.IsFirstGrade()),
      ClearGrade(result.ClearGrade()),
      ClientCheckSum(clientCheckSum),
      ServerCheckSum(serverCheckSum) {
    // The message may lack first contents; FirstID then stays a default ObjID.
    if (result.FirstContents()) FirstID = ObjID(static_cast<std::uint64_t>(result.FirstContents()->ContentID()));
    Take(RepeatReward, result.RepeatReward());
    Take(RandomReward, result.RandomReward());
    Take(BuildingReward, result.BuildingReward());
    Take(FirstReward, result.FirstReward());
    Take(RatingReward, result.RatingReward());
    for (const auto& squad : result.Squads()) {
        for (const auto& hero : squad.Heroes()) {
            const ObjID heroID(hero.HeroID());
            // Heroes are matched by kind, not by full id, so a kind that appears again reuses its
            // entry and its latest values win.
            const auto known = std::ranges::find(HeroResultData, heroID.KIND(),
                                                 [](const HERO_DATA& shown) { return shown.id.KIND(); });
            // This reference holds for one pass only, as a later emplace_back may move the
            // entries.
            HERO_DATA& shown = known == HeroResultData.end() ? HeroResultData.emplace_back() : *known;
            shown.id = heroID;
            Take(shown.SquadID, squad.GameObjID());
            Take(shown.Level, hero.LV());
            Take(shown.AwakeLv, hero.AwakenLV());
            Take(shown.AwakenPiece, hero.AwakenPiece());
            shown.state = static_cast<EnumHeroState>(hero.OperationState());
            Take(shown.LineNum, squad.LineNum());
            Take(shown.AliveRatio, squad.AliveRatio());
            Take(shown.IsLeader, squad.IsLeader());
            for (const auto& unit : squad.Units()) {
                // Units are appended, not replaced: a kind met with 2 units and then with 3 ends
                // with 5.
                shown.unitList.push_back({static_cast<std::uint64_t>(unit.ContentID()), unit.Count(),
                                          Taken<std::string>(unit.Properties())});
            }
        }
    }
}

std::vector<ObjID> BATTLE_FINISHI_RESULT::MergeRewards() const {
    std::vector<ObjID> merged;
    for (const auto* const rewards : {&RepeatReward, &RandomReward, &BuildingReward, &FirstReward, &RatingReward}) {
        for (const ObjID& reward : *rewards) {
            if (reward.IsEmpty()) continue;
            // The first id of a content stays in place and gathers the rest: amounts of 100 and 50
            // become one entry of 150.
            const auto known = std::ranges::find(merged, reward.ContentID(), &ObjID::ContentID);
            if (known == merged.end()) {
                merged.push_back(reward);
            } else {
                known->SetValue1(known->Value1() + reward.Value1());
            }
        }
    }
    return merged;
}

}  // namespace game
