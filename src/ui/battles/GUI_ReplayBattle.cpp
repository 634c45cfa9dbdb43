/*
 * Each side gets its own endless routine, which polls the battle every frame, keeps the fighters
 * in joining order and hands rows to that side's sheet only when they differ from those shown
 * last. A row carries little more than a user id, a side and flags. Name, level and health are
 * looked up again whenever a block is drawn, so health can change without new rows. Those who drop
 * out stay as grey rows for one second before they are removed.
 */
#include "ui/battles/GUI_ReplayBattle.h"

#include <algorithm>
#include <optional>

#include "data/shown/LevelPlate.h"
#include "data/shown/NameTag.h"
#include "engine/Frame.h"
#include "engine/Named.h"
#include "ui/battles/BattlePortraits.h"
#include "world/battle/BattleContainer.h"
#include "world/battle/BattleManager.h"

namespace game {
using Fighter = GUI_ReplayBattle::Fighter;

// Gives null for a user the team doesn't know. The pointer leads into the team's own map, so use
// it at once and don't keep it across a wait.
static const BattleUserInfo* InfoOf(TeamSide side, std::uint64_t user) {
    const auto& users = BattleManager::GetTeam(side).users;
    const auto found = users.find(user);
    return found == users.end() ? nullptr : &found->second;
}

void GUI_ReplayBattle::OnOpened(const Param&) {
    run(Follow(m_SheetAttacker, TeamSide::TEAM_SIDE_ATTACKER));
    run(Follow(m_SheetDefender, TeamSide::TEAM_SIDE_DEFENDER));
}
void GUI_ReplayBattle::OnLoop() {  // keeps the health bars up to date
    m_SheetAttacker->UpdateItemsInViewport();
    m_SheetDefender->UpdateItemsInViewport();
}
Routine GUI_ReplayBattle::Follow(Ref<UISheet> sheet, TeamSide side) {
    const BattleContainer& battle = BattleContainer::Instance();
    std::vector<Fighter> fighters;  // in the order in which they joined
    // Empty at first, which equals no list, so the first call of show reaches the sheet even if
    // nobody fights yet.
    std::optional<std::vector<Fighter>> shown;
    Fighter next{.side = side};
    const auto show = [&] {
        // A copy, because the waiting player is only appended for display and must not end up
        // among the fighters.
        std::vector<Fighter> rows = fighters;
        if (next.waiting > 0) rows.push_back(next);
        if (rows == shown) return;
        shown = rows;
        // The key includes whether the row waits, so user 7 as a fighter and user 7 as the one
        // waiting stay two different rows.
        sheet->ShowItems<Block>(std::move(rows),
                                [](const Fighter& row) { return std::pair(row.waiting > 0, row.user); });
        sheet->SetViewPositionToItemAt(0);
    };
    for (;; co_await nextFrame()) {
        const std::vector<std::uint64_t> alive = battle.GetPlayerAliveList(side);
        for (Fighter& fighter : fighters) fighter.isGone = std::ranges::find(alive, fighter.user) == alive.end();
        if (std::ranges::any_of(fighters, &Fighter::isGone)) {
            show();
            // The side's list stands still during this second: nobody is added, and the waiting
            // row keeps its count.
            co_await seconds(1);
            std::erase_if(fighters, [](const Fighter& fighter) { return fighter.isGone; });
        }
        // Asks again instead of using the list from above, which may be a second old by now.
        // Someone who is alive again after being removed rejoins at the end.
        for (const std::uint64_t user : battle.GetPlayerAliveList(side)) {
            const bool isKnown = std::ranges::find(fighters, user, &Fighter::user) != fighters.end();
            // A user without info can't be drawn yet, so they are left out and tried again in the
            // next frame.
            if (!isKnown && InfoOf(side, user)) fighters.push_back({.user = user, .side = side});
        }
        const std::uint64_t waiting = battle.PeekWaitingPlayer(side);
        const int count = battle.WaitingPlayerCount(side);
        // With nobody waiting, the count of 0 makes show drop the row. If someone waits whose info
        // is still unknown, the former entry stays until it arrives.
        if (count < 1 || InfoOf(side, waiting)) next = {.user = waiting, .side = side, .waiting = count};
        show();
    }
}
void GUI_ReplayBattle::Block::OnUpdatedBlock(const Fighter& fighter) {
    const bool isWaiting = fighter.waiting > 0;
    m_SlotEnter.object().setActive(!isWaiting);
    m_SlotWait.object().setActive(isWaiting);
    const BattleUserInfo* const info = InfoOf(fighter.side, fighter.user);
    // By now the right slot is already switched on, but its contents stay as they were.
    if (!info) return;
    const Slot& slot = isWaiting ? *m_SlotWait : *m_SlotEnter;
    Util::SetPortraitRound(slot.face, slot.portrait, *info);
    const Color color = fighter.isGone ? Color(0.5f, 0.5f, 0.5f, 1) : Color(1);
    slot.face->color = slot.back->color = slot.portrait->m_PortraitTexture->color = color;
    m_LblWaitCount->text = std::to_string(fighter.waiting);

    const TagLook look{EnumNameTagType::Battle, BattleManager::GetNameTagTarget(fighter.side, info->UserID)};
    m_LblEnterName->text = Util::MakeNameTagText("", info->GuildNick, info->Name, look);
    const bool isEnemy = fighter.side != BattleManager::GetPlayerTeamSide();
    Util::SetLevelUI(m_LblEnterLevel, m_SprEnterLevelBack,
                     Util::MakeTextLevelTagOnly(std::to_string(info->Level), look),
                     isEnemy ? Util::LevelPlate::Red : Util::LevelPlate::Normal);
    m_ProgressEnterHP->value = BattleContainer::Instance().GetPlayerHealthInfo(fighter.side, fighter.user).Ratio01();
}

static const Named<GUI_ReplayBattle> s_named;

}  // namespace game
