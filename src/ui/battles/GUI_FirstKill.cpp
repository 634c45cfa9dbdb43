/*
 * Runs the window with the rewards for a first kill, from the opening film to the handover of the
 * rewards. Opening turns the reward list into hidden tiles and starts a routine that uncovers them
 * in turn. The flag m_isDoubled links the rest: the answer to a viewed advert sets it, and the
 * buttons, the glow around the advert and the rewards reserved at closing depend on it. The close
 * button and Escape take the same path, which starts the resource effects before the window
 * closes; the final bookkeeping is left to OnClosed.
 */
#include "ui/battles/GUI_FirstKill.h"

#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/player/AdHistoryContainer.h"
#include "net/proto/GS_ADVERTISE.h"
#include "requests/Events.h"
#include "requests/FunnelLog.h"
#include "ui/events/GUI_WriteinfoPopup.h"
#include "ui/items/GUI_RewardItemDirector.h"
#include "ui/items/RewardTile.h"
#include "ui/main/ResourceEffectManager.h"
#include "ui/system/GUIScene.h"
#include "ui/tooltips/ToolTip.h"

namespace game {

static constexpr std::string_view kHolder = "GUI_FirstKill";  // hides the main screen's menus under this name
static constexpr auto kAdvert = EnumAdvertiseType::FirstKillReward;

// Gives null for an id of any other category, so callers must test the result before they read a
// field.
static const COMMON_MONSTER_INFO::tagTABLE* RowOf(const ObjID& monster) {
    if (monster.Category() != EnumCategory::Monster) return nullptr;
    return COMMON_MONSTER_INFO::Instance().GetTABLE(static_cast<std::int64_t>(monster.KIND()));
}
static EnumMonsterType TypeOf(const ObjID& monster) {
    const auto* const row = RowOf(monster);
    return row ? static_cast<EnumMonsterType>(row->Type) : EnumMonsterType::Invalid;
}

void GUI_FirstKill::OnBuilt() {
    using Me = GUI_FirstKill;
    NeedParam(m_param);
    Draws(&Me::ShowMonster);
    BindControlEvent(btn_Close, &Me::OnClickClose);
    btn_AdReward.Bind(this, &Me::OnClickAdReward);
    ReceivePacket(&Me::OnAdvert);
}
void GUI_FirstKill::OnOpened(const Param&) {
    GuiScene()->HideMainMenuGroup(kHolder);
    // Reset at each opening, and before ShowButtons below, which reads it.
    m_isDoubled = false;
    std::vector<RewardTile> tiles;
    for (const bool isForAdvert : {false, true}) {
        for (const ObjID& reward : m_param.rewards) {
            // Rewards A and B give four tiles: A, B, then A and B again, dimmed and with the nudge
            // effect. Each starts hidden, and Reveal uncovers it.
            tiles.push_back({.reward = reward,
                             .isDimmed = isForAdvert,
                             .isHidden = true,
                             .effect = isForAdvert ? "FX_UI_ITEM_NUDGE" : ""});
        }
    }
    sheet_Reward->SetItems<RewardTileBlock>(std::move(tiles));
    sheet_Reward->SetViewPositionToItemAt(0);
    ShowButtons();
    run(Reveal());
    constexpr struct {
        EnumMonsterType type;
        std::int64_t log;
    } kLogs[] = {
        {EnumMonsterType::Normal, 390020}, {EnumMonsterType::Elite, 390040}, {EnumMonsterType::Empire, 390030}};
    for (const auto& [type, log] : kLogs) {
        // The row needs no test here: without a row TypeOf gives Invalid, which no entry of kLogs
        // has.
        if (type == TypeOf(m_param.targetOID)) Util::SendFunnelLog(log, {RowOf(m_param.targetOID)->Level});
    }
}
void GUI_FirstKill::ShowMonster() {
    const auto* const row = RowOf(m_param.targetOID);
    lbl_Name->text = row ? Util::Text(row->Name) : "";
    lbl_Level->text = row ? std::to_string(row->Level) : "";
    if (!row) return;
    Util::SpriteTo(spr_Portrait, row->PortraitBIGSpriteKey);
    Util::SpriteTo(spr_Portrait_BG, row->PortraitBIGSpriteKey);
}
void GUI_FirstKill::ShowButtons() {
    Show(btn_AdReward.operator->(), !m_isDoubled);
    btn_Close->object().localPosition = m_isDoubled ? USE_BUTTON1_POS : USE_BUTTON2_POS;
}

void GUI_FirstKill::OnLoop() {
    // Polled, because the button can become enabled or disabled without this window handling an
    // event for it.
    Show(go_AdEffectRoot, !m_isDoubled && btn_AdReward->isEnabled());
}

// Shows the rewards one after the other, once the layout's opening animation has played.
Routine GUI_FirstKill::Reveal() {
    constexpr double kFilm = 4.2, kBetween = 0.1;
    co_await seconds(kFilm);
    // With three tiles in view, they appear after about 4.2, 4.3 and 4.4 seconds. The wait after
    // the last one delays the loop below to about 4.5.
    for (const int place : sheet_Reward->GetItemsInViewport()) {
        sheet_Reward->GetItemData<RewardTile>(place)->isHidden = false;
        sheet_Reward->UpdateItemAt(place);
        co_await seconds(kBetween);
    }
    // The loop above skips tiles outside the viewport. They are uncovered here together, or they
    // would still be hidden when the player scrolls to them.
    for (RewardTile* const tile : sheet_Reward->GetAllItemDatas<RewardTile>()) tile->isHidden = false;
    sheet_Reward->UpdateItemsInViewport();
}

// The rewards a second time, for an advert

static std::int64_t AdvertKind(const ObjID& monster) {  // 0: no advert for this monster
    const auto* const row = RowOf(monster);
    if (!row) return 0;
    // The first reward of category Rewards decides. Its kind goes into the request and is also the
    // key under which OnAdvert looks up the advert history, so both must get it from here.
    for (const ObjID& reward : row->Rewards) {
        if (reward.Category() == EnumCategory::Rewards) return static_cast<std::int64_t>(reward.KIND());
    }
    return 0;
}
void GUI_FirstKill::OnClickAdReward() {
    const std::int64_t kind = AdvertKind(m_param.targetOID);
    if (kind == 0) return;
    // The kind and the monster are captured by value, so a later step doesn't depend on m_param.
    // The callback passes on the step it is given, which lets one request type serve the whole
    // course of the advert.
    btn_AdReward.Watch([kind, monster = static_cast<std::int64_t>(m_param.targetOID.ContentID())](std::int32_t step) {
        return SendHandle::SendGS_ADVERTISE_DOUBLE_REWARD_REQ(step, kAdvert, kind, monster);
    });
}
void GUI_FirstKill::OnAdvert(const proto::GS_ADVERTISE_DOUBLE_REWARD_ACK& message) {
    const bool isBegun = static_cast<EnumAdCommand>(message.Command()) == EnumAdCommand::Start;
    // The answer to the start of an advert changes nothing yet, and the same message type also
    // carries answers for other kinds of advert.
    if (isBegun || static_cast<EnumAdvertiseType>(message.Type()) != kAdvert) return;
    const auto advert =
        User::AdHistoryContainer().GetData(kAdvert, static_cast<std::uint64_t>(AdvertKind(m_param.targetOID)));
    // The message alone doesn't double the rewards. The history must already hold a viewed entry
    // for this monster's advert when this runs.
    if (!advert || !advert->IsViewed()) return;
    m_isDoubled = true;
    // Changes the tiles in place and leaves isHidden alone, so an answer that comes during Reveal
    // doesn't uncover tiles early.
    for (RewardTile* const tile : sheet_Reward->GetAllItemDatas<RewardTile>()) {
        tile->isDimmed = false;
        tile->effect = {};
    }
    sheet_Reward->UpdateItemsInViewport();
    ShowButtons();
}

// Closing

void GUI_FirstKill::OnClickClose() {
    // Effects are cleared, then collected, then played together. This has to happen before Close,
    // because each effect is given the scene object of a tile in the sheet.
    ResourceEffectManager::Clear();
    for (const int place : sheet_Reward->GetItemsInViewport()) {
        const RewardTile& tile = *sheet_Reward->GetItemData<RewardTile>(place);
        const SceneObject* const block = sheet_Reward->FindBlockGameObjectAt(place);
        // A dimmed tile is a reward the player didn't get, so it has no effect. A place in view
        // may also have no block.
        if (block && !tile.isDimmed) ResourceEffectManager::AddResourceEffect(*block, tile.reward);
    }
    ResourceEffectManager::PlayEffects();
    Close();
}
bool GUI_FirstKill::OnKeyDown(Key key) {
    if (key != Key::Escape) return false;
    OnClickClose();
    return true;
}
void GUI_FirstKill::OnClosed(bool) {
    Util::CloseToolTip();
    std::vector<ObjID> rewards = m_param.rewards;
    // Copies from m_param.rewards and not from the local vector, since a vector must not insert a
    // range of its own elements. A and B become A, B, A, B.
    if (m_isDoubled) rewards.insert(rewards.end(), m_param.rewards.begin(), m_param.rewards.end());
    if (!rewards.empty()) GUI_RewardItemDirector::ReserveResourceDirector(std::move(rewards));
    // Undoes the hiding in OnOpened and must use the same name. It stands here and not in
    // OnClickClose, so that a close by another path brings the menus back too.
    GuiScene()->ShowMainMenuGroup(kHolder);
    Util::SendFunnelLog(ObjID(EnumCategory::Monster, m_param.targetOID.KIND(), 6));
    const EnumMonsterType type = TypeOf(m_param.targetOID);
    if (type == EnumMonsterType::Elite) GUI_WriteinfoPopup::OpenReview(GUI_WriteinfoPopup::STEP_02);
    if (type == EnumMonsterType::Empire) GUI_WriteinfoPopup::OpenReview(GUI_WriteinfoPopup::STEP_03);
}

static const Named<GUI_FirstKill> s_named;

}  // namespace game
