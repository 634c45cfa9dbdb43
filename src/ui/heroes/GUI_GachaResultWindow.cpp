/*
 * Lays out drawn rewards in pairs and uncovers them over time, then offers to leave or to draw
 * again. Begin builds the rows hidden and resets the flags, OnRefreshed starts the Reveal routine,
 * and Reveal uncovers rows through ShowRow until m_showsAll lets ShowButtons bring up the buttons.
 * Touches and attempts to close do not uncover rows themselves: they set m_skips, which Reveal
 * reads after its current wait. Leaving calls CloseCallback unless m_drawsAgain says that another
 * draw was requested.
 */
#include "ui/heroes/GUI_GachaResultWindow.h"

#include <algorithm>

#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_SOUND_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "engine/Named.h"
#include "events/jobs/HeroJobs.h"
#include "model/User.h"
#include "model/items/InventoryContainer.h"
#include "requests/Events.h"
#include "ui/controls/Controls.h"
#include "ui/heroes/GUI_DirectOfficerWindow.h"
#include "ui/messages/ToastMessage.h"
#include "ui/player/DetailWindows.h"
#include "ui/slots/RewardSplendour.h"
#include "ui/system/GUIScene.h"
#include "ui/tooltips/ToolTip.h"
#include "world/sound/SoundManager.h"

namespace game {

void GUI_GachaResultWindow::OnBuilt() {
    using Me = GUI_GachaResultWindow;
    NeedParam(m_param, &Me::Begin);
    Draws(&Me::ShowButtons, {ID::DATA_BASE_INFO_ITEM});
    BindControlEvent(btn_OK, &Me::OnClickConfig);
    for (int i = 0; i < static_cast<int>(listButton.size()); ++i) {
        BindControlEvent(listButton[static_cast<std::size_t>(i)].btnGacha, &Me::OnClickGacha, i);
    }
}

// A hero is completed by the last reward that was needed: before it the player had too few of his pieces, with it he
// has enough.
std::vector<std::size_t> GUI_GachaResultWindow::CompletingHeroes(const std::vector<ObjID>& rewards) {
    const InventoryContainer& bag = User::InventoryContainer();
    std::map<std::uint64_t, std::int64_t> held;  // by content, without the rewards from the current one on
    std::vector<std::uint64_t> found;
    std::vector<std::size_t> places;
    // Goes from the last reward to the first, because the bag already holds them all and each step
    // takes one away. With a price of 100, 130 in the bag and rewards of 30 and 20, the count is
    // 110 before the second and 80 before the first, so the first completes the hero.
    for (std::size_t i = rewards.size(); i-- > 0;) {
        const ObjID& piece = rewards[i];
        const std::uint64_t content = piece.ContentID();
        if (piece.Category() != EnumCategory::Item || !bag.IsNewHeroAvailable(piece)) continue;
        const auto* const hero = COMMON_HERO_INFO::Instance().GetTABLEByItemKind(piece.KIND());
        if (!hero) continue;
        // An existing entry is kept, so the bag's count is used only for the first reward seen of
        // a content, and the subtraction runs on across the others.
        std::int64_t& before = held.try_emplace(content, bag.GetItemCount(content)).first->second;
        before -= piece.Value1();
        const auto price = std::ranges::find(hero->Consumptions, content, &ObjID::ContentID);
        const bool completes = price != hero->Consumptions.end() && before < price->Value1();
        if (!completes || std::ranges::count(found, content)) continue;
        found.push_back(content);
        places.push_back(i);
    }
    return places;
}

void GUI_GachaResultWindow::Begin() {
    const std::vector<ObjID>& rewards = m_param.lstReward;
    const std::vector<std::size_t> completing = CompletingHeroes(rewards);
    std::vector<ItemData> rows;
    for (std::size_t i = 0; i < rewards.size(); ++i) {
        const int row = static_cast<int>(i / 2);
        // An even index opens a row: with a GachaCount of 10, rewards 0 to 19 fill rows 0 to 9,
        // and reward 20 opens row 10, which is a bonus.
        if (i % 2 == 0) rows.push_back({.row = row, .isBonus = row >= m_param.GachaCount});
        rows.back().rewards.push_back({.id = rewards[i],
                                       .isGreat = std::ranges::count(m_param.lstLuckyReward, rewards[i]) > 0,
                                       .completesHero = std::ranges::count(completing, i) > 0});
    }
    sheetGachaResult->SetItems<Block>(std::move(rows));
    sheetGachaResult->SetViewPositionToItemAt(0);
    m_skips = m_param.bCutsceneSkip;
    m_canSkip = m_showsAll = m_drawsAgain = false;
}
void GUI_GachaResultWindow::OnRefreshed(const Param& param, bool) {
    if (!param) return;
    // A new param starts the sequence afresh, and the old routine must not go on uncovering rows
    // of the new list.
    m_revealing.stop();
    m_revealing = run(Reveal());
}

// One row after the other, but none while a new hero is presented.
Routine GUI_GachaResultWindow::Reveal() {
    co_await seconds(m_fDelayItemAppearance);
    m_canSkip = true;
    for (int row = 0; row < sheetGachaResult->ItemCount();) {
        co_await seconds(m_fDelayInterval);
        const bool isHeroShown = GuiScene()->IsDisplayOpened<GUI_DirectOfficerWindow>();
        // With ten rows and row at 3, end is normally 4. It is 3 while the hero's window is open,
        // so that this turn only waits, and 10 once m_skips is set.
        const int end = m_skips ? sheetGachaResult->ItemCount() : row + !isHeroShown;
        for (; row < end; ++row) ShowRow(*sheetGachaResult->GetItemData<ItemData>(row));
    }
    co_await seconds(m_fDelayInterval);
    m_showsAll = true;
    ShowButtons();
}
void GUI_GachaResultWindow::ShowRow(ItemData& row) {
    // Set before the update, since the block reads isShown to decide whether to show itself and
    // start the effect.
    row.isShown = true;
    sheetGachaResult->UpdateItem(row);
    if (!m_skips) SoundManager::Play_SFX(CLIENT_SOUND_INFO::PACKAGE_REWARD_UNPACK);
    for (const Reward& reward : row.rewards) {
        if (reward.completesHero) SubSequentJobManager::Push(SubSequentJob_GetHeroPieceHundred{reward.id});
    }
}

void GUI_GachaResultWindow::ShowButtons() {
    Show(btn_OK, m_showsAll);
    for (std::size_t i = 0; i < listButton.size(); ++i) {
        const Draw draw = Draw::Of(m_param.GachaKIND, i);
        listButton[i].Show(draw);
        Show(listButton[i].btnGacha, m_showsAll && draw.Price() > 0 && draw.Tickets() >= draw.count);
    }
}
void GUI_GachaResultWindow::OnClickGacha(int button) {
    const Draw draw = Draw::Of(m_param.GachaKIND, static_cast<std::size_t>(button));
    if (draw.CanPay()) {
        // Has to be set before Close, because OnClosed reads it to decide about CloseCallback.
        m_drawsAgain = SendHandle::SendGS_GACHA_PLAY_REQ(draw.kind, true, draw.count);
    } else if (draw.Price() > 0) {
        ToastMessage::Show(Util::Text("COMMON_UI_RECRUIT_ERROR"));
    }
    Close();
}

// The first attempt to leave only reveals the remaining rows.
bool GUI_GachaResultWindow::ConfirmToClose(const Button* pressed) {
    if (!std::exchange(m_skips, true)) return false;
    // m_skips alone does not tell that all rows are out, as Reveal acts on it only after its
    // current wait.
    const bool hasUnseen = std::ranges::any_of(sheetGachaResult->GetAllItemDatas<ItemData>(),
                                               [](const ItemData* row) { return !row->isShown; });
    return !hasUnseen && PopupDisplay::ConfirmToClose(pressed);
}
bool GUI_GachaResultWindow::OnTouched(SceneObject* target, bool pressed) {
    // A touch is then meant for the new hero, not for this list.
    if (GuiScene()->IsDisplayOpened<GUI_DirectOfficerWindow>()) return false;
    const bool used = PopupDisplay::OnTouched(target, pressed);
    // Touches during the first delay do not count as a skip, since m_canSkip is still false.
    if (pressed && m_canSkip) m_skips = true;
    return used;
}
void GUI_GachaResultWindow::OnClosed(bool) {
    Util::CloseToolTip();
    if (!m_drawsAgain) m_param.CloseCallback();
}

// Rows

static std::string CaptionOf(const GUI_GachaResultWindow::ItemData& row) {
    static constexpr std::string_view kNumbers[] = {"COMMON_UI_RECRUIT_NUMBER_1", "COMMON_UI_RECRUIT_NUMBER_2",
                                                    "COMMON_UI_RECRUIT_NUMBER_3", "COMMON_UI_RECRUIT_NUMBER_4"};
    if (row.isBonus) return Util::Text("COMMON_UI_NOTICE_BONUS");
    // From the fourth row on the last text is used with the real number: row 6 takes the fourth
    // key and passes 7.
    return Util::TextFormat(kNumbers[std::min(row.row, 3)], row.row + 1);
}
void GUI_GachaResultWindow::Block::OnUpdatedBlock(const ItemData& item) {
    game::Show(go_sheetBlock, item.isShown);
    lbl_resultCount->text = CaptionOf(item);
    for (std::size_t i = 0; i < listRewardItemSlot.size(); ++i) {
        const ItemSlot& slot = listRewardItemSlot[i];
        // An odd number of rewards leaves the last row's second slot with an empty Reward, for
        // which the remaining setup is skipped.
        const Reward reward = i < item.rewards.size() ? item.rewards[i] : Reward();
        slot.Show(reward.id);
        if (reward.id.IsEmpty()) continue;
        slot->SetSelected(false);
        slot->SetNewMark(false);
        slot->SetRecruit(reward.completesHero);
        slot->SetCollider(true);
        slot->BindButtonEvent({*this, [id = reward.id, at = Ref(slot->object())] { Util::OpenRewardInfo(id, *at); }});

        // The effect starts only when the row is revealed, so that the player sees it begin.
        item.isShown ? ShowSplendour(slot.wrapper->SLOT(), reward.id, reward.isGreat) : slot->SetEffect(false);
    }
}

static const Named<GUI_GachaResultWindow> s_named;

}  // namespace game
