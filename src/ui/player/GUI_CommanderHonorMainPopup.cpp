/*
 * Shows the player's own honor level and daily reward, a list of all levels, and for the selected
 * level the reward of the next one, its package and its buffs. m_level is the selection that these
 * lower parts share: a click on a row changes it, while item and level events set it back to the
 * player's own level. ShowSelected redraws the parts together, so that they agree on the level.
 * Requests change nothing here by themselves; the display follows the events that come afterwards.
 */
#include "ui/player/GUI_CommanderHonorMainPopup.h"

#include <algorithm>

#include "core/Enums.h"
#include "core/QDebug.h"
#include "data/shown/BuffText.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_BUFF_CONTENT_INFO.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_VIP_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/buffs/BuffContents.h"
#include "model/events/MissionScheduleContainer.h"
#include "model/player/UserVIPData.h"
#include "net/proto/GS_VIP.h"
#include "platform/shop/PriceText.h"
#include "platform/shop/ShopRules.h"
#include "requests/Player.h"
#include "ui/controls/Controls.h"
#include "ui/controls/WebPicture.h"
#include "ui/items/GUI_EquipmentInfoPopup.h"
#include "ui/items/GUI_ItemListBasicPopup.h"
#include "ui/items/GUI_RewardItemDirector.h"
#include "ui/items/ListedContent.h"
#include "ui/main/GUI_MainTopMenuBar.h"
#include "ui/player/GUI_HonorPurchasePopup.h"
#include "ui/shop/PurchasePrompts.h"
#include "ui/tooltips/ToolTip.h"

namespace game {

using Honor = COMMON_VIP_INFO;

void GUI_CommanderHonorMainPopup::OnBuilt() {
    using Me = GUI_CommanderHonorMainPopup;
    // The events that may raise the level also move the selection, so that the player sees the
    // level he has now.
    for (const std::string_view event : {ID::USE_ITEM_EVENT, ID::DATA_BASE_INFO_VIP}) {
        ReceiveGameEvent(event, &Me::ReturnToOwnLevel);
    }
    ReceiveGameEvent(&Me::OnDailyReward);
    // Two separate draws: a change of resource points concerns only the upper part and doesn't
    // rebuild the lists, while a new shop catalogue concerns only the selected level, because of
    // its package.
    Draws(&Me::ShowHonor, {ID::USE_ITEM_EVENT, ID::DATA_BASE_INFO_VIP, ID::DATA_BASE_INFO_RESOURCEPOINT});
    Draws(&Me::ShowSelected, {ID::USE_ITEM_EVENT, ID::DATA_BASE_INFO_VIP, ID::SHOP_CATALOGUE_CHANGED});
    Every(1s, &Me::ShowDaily);  // a new day may begin
    BindSheetEvent(sheet_honorList, eSheetEvent::ItemClicked, &Me::OnClickLevel);
    BindControlEvent(btn_honorPurchase, [] { Open<GUI_HonorPurchasePopup>(); });
    BindControlEvent(btn_dailyReward, &Me::OnClickDaily);
    BindControlEvent(package->btn_packageInfo, &Me::OnClickPackageInfo);
    BindControlEvent(package->btn_packagePurchase, &Me::OnClickPurchase);
    (*slot_rewardItem)->BindButtonEvent({this, &Me::OnClickReward});
}
void GUI_CommanderHonorMainPopup::OnOpened(const Param&) {
    m_level = User::UserVIPData().LV;
    // A request for one scroll, which ShowLevels carries out and clears.
    m_goesToLevel = true;
}
void GUI_CommanderHonorMainPopup::ReturnToOwnLevel() {
    const int own = User::UserVIPData().LV;
    // Compares before m_level is overwritten. The |= keeps a scroll that is still pending, for
    // example from OnOpened, even if the own level is selected already.
    m_goesToLevel |= m_level != own;
    m_level = own;
}

void GUI_CommanderHonorMainPopup::ShowHonor() {
    honor.Show();
    const int level = User::UserVIPData().LV;
    // For a level without a row, the old picture and number stay.
    if (!Honor::Instance().GetTABLE(level)) return;
    Util::SpriteTo(spr_honorImage, UserVIPData::GetVIPSimbolSpriteKey(level));
    lbl_honorImageLevel->text = std::to_string(level);
}

// The day's reward

void GUI_CommanderHonorMainPopup::ShowDaily() {
    const bool isThere = User::UserVIPData().CheckAvailabilityDailyReward();
    // The closed box stands for a reward that can be taken now, the open one for none.
    Util::SpriteTo(spr_dailyRewardBox, isThere ? "SPR_HONOR_DAILYREWARD_CLOSE" : "SPR_HONOR_DAILYREWARD_OPEN");
    Show(go_dailyRewardNudge, isThere);
    glow.Show(isThere ? "FX_UI_BOX_GLOW" : "");
}
void GUI_CommanderHonorMainPopup::OnClickDaily() {
    // The button has two uses: it takes the reward while there is one, and otherwise lists what
    // the daily reward consists of. Availability is asked anew, because the day may have changed
    // since the last draw.
    if (User::UserVIPData().CheckAvailabilityDailyReward()) {
        AskOnce<proto::GS_VIP_DAILY_REWARD_ACK>(SendHandle::SendGS_VIP_DAILY_REWARD_REQ);
        return;
    }
    const auto* const row = Honor::Instance().GetTABLE(User::UserVIPData().LV);
    if (!row) return;
    // A copy, so that the bonus is added to the shown list and not to the table's row.
    std::vector<ObjID> rewards(row->VIP_DAILY_REWARDS.begin(), row->VIP_DAILY_REWARDS.end());
    const ObjID bonus = User::MissionScheduleContainer().Get_BonusRewardObjID(
        EnumBonusRewardsSupplyPlace::VIPDaily, COMMON_CONST_INFO::BONUS_REWARD_DEFAULT_STEP);
    if (!bonus.IsEmpty()) rewards.push_back(bonus);
    Open<GUI_ItemListBasicPopup>({.m_ItemIDList = std::move(rewards),
                                  .m_Title = Util::Text(COMMON_CONST_INFO::HONOR_DAILY_REWARD_TITLE),
                                  .m_SubTitle = Util::Text(COMMON_CONST_INFO::HONOR_DAILY_REWARD_DESC)});
}
void GUI_CommanderHonorMainPopup::OnDailyReward(const DATA_BASE_INFO_VIP_DAILY_REWARD& taken) {
    // Updates the box at once instead of with the next tick of the timer.
    ShowDaily();
    if (!taken.rewards.empty()) {
        GUI_RewardItemDirector::ReserveResourceDirector(taken.rewards, {.startInterval = 0.2f});
    }
}

// The list of levels

void GUI_CommanderHonorMainPopup::ShowSelected() {
    ShowLevels();
    ShowReward();
    ShowPackage();
    ShowBuffs();
}
void GUI_CommanderHonorMainPopup::OnClickLevel(Level& row) {
    m_level = row.level;
    ShowSelected();
}

// The order matters: the package is marked as seen first, so that the menu bar, the tooltip and
// the marks in the rows below are all based on the new state.
void GUI_CommanderHonorMainPopup::ShowLevels() {
    // The player sees the level's package now, so it is no longer new.
    Util::SaveVIPPackageNudge(Util::GetVIPPackageData(static_cast<int>(m_level)));
    if (const Ref<GUI_MainTopMenuBar> bar = GuiScene()->GetDisplay<GUI_MainTopMenuBar>(); bar && bar->IsOpened()) {
        bar->RefreshUI_VipLevel();
    }
    Show(go_honorTooltip, Util::GetCountNewVIPPackage() > 0);
    const int own = User::UserVIPData().LV;
    std::vector<Level> rows;
    for (const auto& row : Honor::Instance().GetTABLE()) {
        // With an own level of 5, row 4 is Before, row 5 is Now and row 6 is NotYet.
        rows.push_back({.level = row.KIND,
                        .reached = row.KIND < own    ? Reached::Before
                                   : row.KIND == own ? Reached::Now
                                                     : Reached::NotYet,
                        .isSelected = row.KIND == m_level,
                        .hasNewPackage = Util::IsNewVIPPackage(static_cast<int>(row.KIND))});
    }
    // The position in the list, which need not equal the level. It has to be found before rows is
    // moved away.
    const auto selected = std::ranges::find(rows, true, &Level::isSelected) - rows.begin();
    sheet_honorList->ShowItems<LevelBlock>(std::move(rows), &Level::level);
    // Scrolls only after an opening or a return to the own level. After a click the list stays
    // where the player has moved it.
    if (std::exchange(m_goesToLevel, false)) sheet_honorList->SetViewPositionToItemAt(static_cast<int>(selected));
}
void GUI_CommanderHonorMainPopup::LevelBlock::OnInitialized() {
    btn_honor->allowOnClickEventWhenDisabled = true;  // levels that aren't reached only look disabled
    m_interactionButtons = {btn_honor};
}
void GUI_CommanderHonorMainPopup::LevelBlock::OnUpdatedBlock(const Level& row) {
    lbl_honorLevel->text = Util::Text("COMMON_UI_POPUP_COMMANDER_INFO_03") + " " + std::to_string(row.level);
    // The value of Reached serves as an index, so the order of the enum has to match the order of
    // the sprites. All but the one for the current state are hidden.
    for (std::size_t i = 0; i < go_spriteStateList.size(); ++i) {
        Show(go_spriteStateList[i], i == static_cast<std::size_t>(row.reached));
    }
    SetUsable(btn_honor, row.reached != Reached::NotYet);
    Show(go_spriteSelect, row.isSelected);
    Show(go_nudge, row.hasNewPackage);
}

// Of several rewards the last one is shown.
void GUI_CommanderHonorMainPopup::ShowReward() {
    const bool isLast = IsLastHonorLevel(m_level);
    Show(go_rewardNone, isLast);
    Show(go_rewardInfo, !isLast);
    // The reward is the one for reaching the level after the selected one, so the last level has
    // none and shows go_rewardNone instead.
    const auto* const next = Honor::Instance().GetNextTable(m_level);
    if (isLast || !next) return;
    for (const ObjID& reward : next->VIP_REWARD) {
        if (!reward.IsEmpty()) m_reward = reward;
    }
    // A next level without rewards shows neither the reward nor the note for the last level.
    if (next->VIP_REWARD.empty()) return Show(go_rewardInfo, false);
    lbl_rewardTitle->text = Util::TextFormat("COMMON_UI_POPUP_VIP_REWARD_DESC", next->VIP_LEVEL);
    lbl_rewardDec->text = NameOfContent(m_reward);
    // For equipment, Value1 is the level of the piece, so the slot is built from kind and level.
    // Other rewards are passed on whole.
    if (m_reward.Category() == EnumCategory::Equipment) {
        (*slot_rewardItem)
            ->MakeEquipment({.KIND = static_cast<std::int64_t>(m_reward.KIND()), .level = m_reward.Value1()});
    } else {
        (*slot_rewardItem)->Make(m_reward);
    }
}
void GUI_CommanderHonorMainPopup::OnClickReward() {
    if (m_reward.Category() == EnumCategory::Equipment) {
        // The id is made anew from the kind alone, because the level is passed beside it.
        Open<GUI_EquipmentInfoPopup>({.pieces = {{ObjID(EnumCategory::Equipment, m_reward.KIND()),
                                                  static_cast<std::int32_t>(m_reward.Value1())}}});
    } else {
        Util::OpenToolTip(m_reward, slot_rewardItem.object());
    }
}

// The package that comes with the level

void GUI_CommanderHonorMainPopup::ShowPackage() {
    const auto offer = Util::GetVIPPackageData(static_cast<int>(m_level));
    Show(&package.object(), offer != nullptr);
    Show(go_packageNone, !offer);
    if (!offer) return;
    package->lbl_packageTitle->text = offer->GetPackageName();
    Show(package->spr_packageBoxOpen, offer->bBuyItem);
    // A package that has been bought shows the open box instead of its picture.
    if (offer->bBuyItem) {
        package->tex_packageMagnifier->textureName = {};  // drops a picture that is still loading
        Show(package->tex_packageMagnifier, false);
    } else {
        Util::TextureFromPackageShopData(package->tex_packageMagnifier, nullptr, *offer, ShopImageIndex::BigImage);
    }
    ShowPrice(*offer);
}
void GUI_CommanderHonorMainPopup::ShowPrice(const PackageShopData& offer) {
    const bool isLocked = User::UserVIPData().LV < m_level;
    // Free wins over gems: a free package appears in the cash group even if IsUseCoin is set.
    const bool isFree = offer.GroupCode == GroupCode::EXTERNAL_FREE_PACKAGE, isInGems = offer.IsUseCoin && !isFree;
    Show(package->lbl_packageLock, isLocked);
    package->lbl_packageLock->text = Util::TextFormat("COMMON_UI_POPUP_VIP_PRIVILEGE_UNLOCK", m_level);
    // Exactly one of three things is visible: the lock if the level isn't reached, otherwise the
    // purchase button, or the completion mark once the package is bought.
    Show(package->btn_packagePurchase, !isLocked && !offer.bBuyItem);
    Show(package->go_purcahseComplete, !isLocked && offer.bBuyItem);
    Show(package->go_packageGem, isInGems);
    // Both price labels get the same text below; the visible group decides which of them is seen.
    Show(package->go_packageCash, !isInGems);
    package->lbl_packageGemPrice->text = package->lbl_packageCashPrice->text =
        isFree ? Util::Text("COMMON_UI_FREE") : Util::GetPackagePriceString(offer);
}
void GUI_CommanderHonorMainPopup::OnClickPackageInfo() {
    const auto offer = Util::GetVIPPackageData(static_cast<int>(m_level));
    // The details open for locked levels too; the last argument tells whether the level is
    // reached.
    if (offer) Util::ShowPackageDetail(offer->PackageKind, {}, {}, User::UserVIPData().LV >= m_level);
}
void GUI_CommanderHonorMainPopup::OnClickPurchase() {
    const auto offer = Util::GetVIPPackageData(static_cast<int>(m_level));
    // The conditions under which ShowPrice shows the button, tested again on current data, as the
    // level or the catalogue may have changed since.
    if (offer && !offer->bBuyItem && User::UserVIPData().LV >= m_level) {
        Util::ShowPackagePurchaseCheckBox(offer->PackageKind);
    }
}

// The buffs of the level, beside those of the next one

static const IQDTBuff* BuffOf(std::int64_t kind) {
    return COMMON_BUFF_INFO::Instance().GetBuffTable(kind);
}
using Buffs = std::vector<GUI_CommanderHonorMainPopup::Buff>;
static Buffs BuffsOf(std::int64_t level) {  // one entry for each effect of each buff
    Buffs buffs;
    const auto* const row = Honor::Instance().GetTABLE(level);
    // A level without a row gives an empty list, so ShowBuffs can ask for the level after the last
    // one.
    for (const ObjID& each : row ? row->VIP_BUFF : List<ObjID>()) {
        const IQDTBuff* const buff = each.IsEmpty() ? nullptr : COMMON_BUFF_INFO::Instance().GetQDTBuffData(each);
        if (!buff) continue;
        std::uint64_t last = 0;  // properties of one effect stand together
        for (const ObjID& property : buff->GetShownProperties()) {
            // Only neighbours are compared, and the first property of a run supplies the value:
            // effects 7, 7, 9 give two entries, but 7, 9, 7 would give three.
            if (property.ContentID() == last) continue;
            last = property.ContentID();
            buffs.push_back({.kind = static_cast<std::int64_t>(each.KIND()),
                             .effect = property.ContentID(),
                             .target = buff->GetBuffTarget(),
                             .now = property});
        }
    }
    return buffs;
}
// Kinds may differ, because the next level can grant the same buff under another kind. Effect,
// target and style decide instead, and a kind without a row matches nothing.
static bool IsSame(const GUI_CommanderHonorMainPopup::Buff& one, const GUI_CommanderHonorMainPopup::Buff& other) {
    const IQDTBuff *const left = BuffOf(one.kind), *const right = BuffOf(other.kind);
    return one.effect == other.effect && one.target == other.target && left && right &&
           BuffContents::IsSameBuffStyle(*left, *right);
}

// New buffs come first, then the others in reverse order.
void GUI_CommanderHonorMainPopup::ShowBuffs() {
    if (!Honor::Instance().GetTABLE(m_level)) return;
    const auto* const after = Honor::Instance().GetNextTable(m_level);
    lbl_beforeLevel->text = HonorTitle(m_level);
    lbl_afterLevel->text = after ? HonorTitle(after->VIP_LEVEL) : "-";

    const Buffs now = BuffsOf(m_level);
    Buffs rows = BuffsOf(m_level + 1);
    for (Buff& row : rows) {
        // BuffsOf puts each value into now, but these rows belong to the next level. The value
        // moves to next, and now stays empty unless the selected level has the same buff.
        row.next = std::exchange(row.now, {});
        const auto own = std::ranges::find_if(now, [&](const Buff& each) { return IsSame(each, row); });
        if (own == now.end()) continue;
        row.now = own->now;
        // The block takes title and type from the kind, so a buff that the player sees as current
        // uses the current row.
        row.kind = own->kind;
    }
    // With no buffs at the next level, as after the last one, the selected level's own are listed,
    // with now filled and next empty.
    if (rows.empty()) rows = now;
    for (Buff& row : rows) row.isLast = IsLastHonorLevel(m_level);
    std::ranges::reverse(rows);
    // Being stable, it keeps the reversed order within both groups: A, B, C, D with B and D new is
    // reversed to D, C, B, A and ends as D, B, C, A.
    std::ranges::stable_partition(rows, [](const Buff& row) { return !row.now; });
    sheet_buffList->SetItems<BuffBlock>(std::move(rows));
    // The rows belong to another level after a click, so the old scroll position means nothing.
    sheet_buffList->SetViewPositionToItemAt(0);
}
void GUI_CommanderHonorMainPopup::BuffBlock::OnUpdatedBlock(const Buff& buff) {
    const auto* const look = CLIENT_BUFF_CONTENT_INFO::Instance().GetBUFFINFO(buff.effect, buff.target);
    // Such a buff is either on or off and has no amount, so textOf gives words for it instead of a
    // number.
    const bool isSwitch = look && look->BuffEffectID.Category<EnumBuffCategory>() == EnumBuffCategory::ExistReceiveAll;
    const auto textOf = [&](const std::optional<ObjID>& value) {
        if (!value) return std::string(isSwitch ? Util::Text("COMMON_BUFF_DEACTIVATE") : "-");
        return isSwitch ? Util::Text("COMMON_BUFF_ACTIVE") : Util::BuffValueToString(*value);
    };
    // The row is still drawn, only without an icon.
    if (!look) QDebug::LogError("No text for buff " + std::to_string(buff.kind));
    const IQDTBuff* const row = BuffOf(buff.kind);
    lbl_buffTitle->text =
        row ? Util::BuffTitleString(buff.effect, buff.target, row->GetBuffType(), row->GetRecipient()) : "";
    Show(spr_buffIcon, look && !look->SpriteKey.empty());
    if (look) Util::SpriteTo(spr_buffIcon, look->SpriteKey);
    lbl_buffPrevious->text = textOf(buff.now);
    // Without a next value the label stays empty; textOf would put "-" or the word for an inactive
    // buff there.
    lbl_buffNext->text = buff.next ? textOf(buff.next) : "";
    // Compares the finished texts, so both labels have to be set before. Two values that read the
    // same count as no change and stay white.
    Util::LabelColorTo(lbl_buffNext,
                       lbl_buffPrevious->text == lbl_buffNext->text ? FONT_COLOR::WHITE_1 : FONT_COLOR::GREEN_1);
    Show(lbl_buffNext, !buff.isLast);
    Show(spr_buffArrow, !buff.isLast);
    // The same test as in the partition of ShowBuffs, so the rows marked as new are those at the
    // top.
    Show(lbl_buffNew, !buff.now);
    effect.Show(buff.now ? "" : "FX_UI_HONORNEWBUFF");
}

static const Named<GUI_CommanderHonorMainPopup> s_named;

}  // namespace game
