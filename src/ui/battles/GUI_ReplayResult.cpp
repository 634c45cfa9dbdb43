/*
 * Collects damage and battle power for both sides, ranks the users by damage and puts the two
 * rankings next to each other, one row per place. What a side lost is credited to the users on the
 * other side in proportion to their damage. The rows go to the sheet first, and a routine then
 * fills their bars over three seconds. Leaders, the win or lose look and the player's own rate are
 * filled in afterwards. Closing the window normally takes the game back from the battle stage.
 */
#include "ui/battles/GUI_ReplayResult.h"

#include <algorithm>
#include <cmath>

#include "core/GameFlow.h"
#include "core/QDebug.h"
#include "data/shown/Amount.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "engine/Frame.h"
#include "engine/Named.h"
#include "events/ClientEvents.h"
#include "ui/battles/BattlePortraits.h"
#include "world/battle/BattleAPI.h"
#include "world/battle/BattleEnd.h"
#include "world/battle/BattleManager.h"

namespace game {
using enum TeamSide;

// A whole below 1 gives 0 instead of a division by zero, and the result never leaves 0 to 1: 50 of
// 200 is 0.25, 300 of 200 is 1.
static double Part(std::int64_t part, std::int64_t whole) {
    return whole < 1 ? 0 : std::clamp(static_cast<double>(part) / static_cast<double>(whole), 0.0, 1.0);
}

namespace {
// A side's result, as the battle library and the report know it.
struct FoughtSide {
    struct User {
        BattleUserInfo info;
        std::int64_t damage = 0;
    };
    std::vector<User> users;             // the best first
    std::int64_t damage = 0;             // of all users
    std::int64_t before = 0, after = 0;  // battle power

    // A side that had no power to begin with counts as wholly lost. Otherwise 1000 before and 250
    // after give 0.75, and a side that ends with more than it had gives 0.
    double LostPart() const { return before < 1 ? 1 : 1 - Part(after, before); }
    std::int64_t Lost() const { return std::max<std::int64_t>(before - after, 0); }
};
}  // namespace

static FoughtSide Fought(TeamSide side) {
    FoughtSide fought;
    const BattleTeam& team = BattleManager::GetTeam(side);
    for (const auto& [id, user] : team.users) {
        std::int64_t damage = 0;
        // A user for whom the library gives no damage gets no place and adds nothing to the side's
        // total.
        if (!BattleAPI::Battle_GetPlayerDamage(&BattleManager::Info().CombatID, &user.UserID, &damage)) continue;
        fought.users.push_back({user, damage});
        fought.damage += damage;
    }
    // The place in this list is the rank that is shown. Users with equal damage keep the order
    // they have in the team.
    std::ranges::stable_sort(fought.users, std::greater(), &FoughtSide::User::damage);
    std::tie(fought.before, fought.after) = team.BattlePower();
    return fought;
}
static std::string NameOf(const BattleUserInfo& user) {
    return Util::MakeNameTagText("", user.GuildNick, user.Name);
}

void GUI_ReplayResult::OnBuilt() {
    BindControlEvent(m_ButtonOK, &GUI_ReplayResult::OnClickOK);
}

// Expects users sorted by damage, and gives nothing once a side has run out of them. With 300 of
// 400 damage the share is 0.75; if the other side fell from 1000 to 600, this fighter is credited
// with 300 power and a part of 0.3.
static std::optional<GUI_ReplayResult::Fighter> FighterAt(std::size_t place, const FoughtSide& own,
                                                          const FoughtSide& other) {
    if (place >= own.users.size()) return {};
    const auto& [user, damage] = own.users[place];
    const double share = Part(damage, own.damage);
    return GUI_ReplayResult::Fighter{NameOf(user), std::llrint(share * static_cast<double>(other.Lost())),
                                     static_cast<float>(share * other.LostPart())};
}
static void ShowLeader(const GUI_ReplayResult::Leader& shown, const BattleUserInfo& leader, const FoughtSide& side) {
    Util::SetPortraitBig(shown.sprite, shown.texture, leader);
    Util::SetCommanderRankUI(shown.wrapper_Rank, leader.Rank, true);
    shown.name->text = NameOf(leader);
    // Despite the label's name these are the battle power left and the battle power at the start,
    // for the whole side rather than the leader alone.
    shown.totalHP->text = Util::WholeAmount(side.after) + "/" + Util::WholeAmount(side.before);
}
void GUI_ReplayResult::OnOpened(const Param&) {
    if (BattleManager::Info().CombatID.IsEmpty()) return;
    const FoughtSide attackers = Fought(TEAM_SIDE_ATTACKER), defenders = Fought(TEAM_SIDE_DEFENDER);
    // The larger side sets the number of rows. With 3 attackers and 5 defenders, rows 4 and 5 have
    // no attacker.
    std::vector<Rank> places(std::max(attackers.users.size(), defenders.users.size()));
    for (std::size_t i = 0; i < places.size(); ++i) {
        places[i] = {FighterAt(i, attackers, defenders), FighterAt(i, defenders, attackers), static_cast<int>(i + 1)};
    }
    m_SheetDamage->SetItems<RankBlock>(std::move(places));
    m_SheetDamage->SetViewPositionToItemAt(0);
    // Must come after SetItems, since the routine works on the rows that the sheet holds by then.
    run(FillBars());

    const auto &attackersLeader = BattleManager::GetTeam(TEAM_SIDE_ATTACKER).leader,
               &defendersLeader = BattleManager::GetTeam(TEAM_SIDE_DEFENDER).leader;
    // The ranking is already in place here; only the leaders, the win or lose look and the rate
    // are left out.
    if (!attackersLeader || !defendersLeader) return QDebug::LogError("Can't Find Attacker or Defender Info");
    ShowLeader(*attacker, *attackersLeader, attackers);
    ShowLeader(*defender, *defendersLeader, defenders);
    const TeamSide side = BattleManager::GetPlayerTeamSide();
    // Judged from the player's own side: a winner id other than that side's shows the lose
    // objects.
    const bool won = BattleManager::Info().WinTeamID.Sx() == static_cast<std::uint32_t>(side);
    for (SceneObject* const shown : {m_ObjWin.get(), m_TexBackgroundWin.get()}) shown->setActive(won);
    for (SceneObject* const shown : {m_ObjLose.get(), m_TexBackgroundLose.get()}) shown->setActive(!won);
    const FoughtSide &own = side == TEAM_SIDE_DEFENDER ? defenders : attackers,
                     &other = side == TEAM_SIDE_DEFENDER ? attackers : defenders;
    const auto me = std::ranges::find(own.users, BattleManager::Info().PlayerID,
                                      [](const FoughtSide::User& user) { return user.info.UserID; });
    // The player's share of their side's damage, applied to what the other side lost. A quarter of
    // the damage against a side that lost 40% gives 0.1, shown as 10. A player who isn't in the
    // list gets 0.
    const double rate = me == own.users.end() ? 0 : other.LostPart() * Part(me->damage, own.damage);
    m_LblInfo->text = Util::TextFormat("COMMON_REPLAY_RESULT_ATTACK_RATE", std::llrint(rate * 100));
}

// Progress follows the clock and not the number of frames, so a slow device also needs three
// seconds; after 1.5 seconds it is 0.5. The loop ends only after a pass with exactly 1, which
// leaves the bars at their final values.
Routine GUI_ReplayResult::FillBars() {
    constexpr double kLength = 3;
    const double begin = frame().time;
    for (float progress = 0; progress < 1;) {
        co_await nextFrame();
        progress = clamp01(static_cast<float>((frame().time - begin) / kLength));
        // The rows were moved into the sheet, so progress has to be written to the sheet's own
        // data.
        for (Rank* const place : m_SheetDamage->GetAllItemDatas<Rank>()) place->progress = progress;
        m_SheetDamage->UpdateItemsInViewport();
    }
}
static void ShowFighter(const BoundGroup<GUI_ReplayResult::RankBlock::Side>& shown,
                        const std::optional<GUI_ReplayResult::Fighter>& fighter, bool isBest, float progress) {
    // Hides the whole half of the row when this side has nobody at that place.
    shown.object().setActive(fighter.has_value());
    if (!fighter) return;
    shown->basic.object().setActive(!isBest);
    shown->mvp.object().setActive(isBest);
    const auto& bar = isBest ? *shown->mvp : *shown->basic;
    bar.bar->value = fighter->part * progress;
    // The cast cuts off fractions while the number climbs: 301 at half progress reads as 150. At
    // full progress the exact amount appears.
    bar.value->text = "+" + Util::WholeAmount(static_cast<std::int64_t>(progress * static_cast<double>(fighter->lost)));
    shown->name->text = fighter->name;
    shown->percent->text = std::to_string(std::llrint(fighter->part * progress * 100)) + "%";
}
void GUI_ReplayResult::RankBlock::OnUpdatedBlock(const Rank& place) {
    const bool isBest = place.number == 1;
    m_LblNumber->text = std::to_string(place.number);
    Show(m_LblNumber, !isBest);
    Show(m_SprNumberMVP, isBest);
    ShowFighter(attacker, place.attacker, isBest, place.progress);
    ShowFighter(defender, place.defender, isBest, place.progress);
}

bool GUI_ReplayResult::OnKeyDown(Key key) {
    if (key != Key::Escape) return false;
    Close();
    return true;
}
void GUI_ReplayResult::OnClosed(bool forced) {
    const bool isLeaving = GameFlow::StageAhead() != StageType::Invalid;  // the player is leaving the battle anyway
    // Going back is right only if the player closed the window while still in the battle. If it
    // was closed by force or another stage is coming up, a second change of stage would get in the
    // way.
    if (forced || isLeaving || !GameFlow::IsAt(StageType::StageBattle)) return;
    BattleEnd::PushHistoryData_Replay();
    GameFlow::GoBack();
}

static const Named<GUI_ReplayResult> s_named;

}  // namespace game
