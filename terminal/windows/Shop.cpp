/*
 * Tells in words what the passes and the shop's rows show by pictures: which rewards wait, which
 * are taken and which need a pass. The three windows with passes are built differently, so each
 * hands its list, its label and its slot to NameNextReward, which does the work for all of them.
 * The functions for rows change one RowDraft each, and where the row's item data holds a state,
 * they read it there. The lists at the end tie the functions to their windows and rows.
 */
#include <algorithm>

#include "core/Enums.h"
#include "platform/shop/PaymentManager.h"
#include "terminal/Draft.h"
#include "terminal/Reader.h"
#include "terminal/Screen.h"
#include "terminal/Texts.h"
#include "terminal/windows/Tellers.h"
#include "terminal/words/PlainWords.h"
#include "terminal/words/Said.h"
#include "ui/controls/PointTrack.h"
#include "ui/events/EventPassPage.h"
#include "ui/events/GUI_EventPopup.h"
#include "ui/items/ListedContent.h"
#include "ui/sheets/UISheet.h"
#include "ui/shop/GUI_AdditionalRewardPopup.h"
#include "ui/shop/GUI_NewbiePassPopup.h"
#include "ui/shop/GUI_SeasonPassWindow.h"
#include "ui/shop/GUI_SeasonPurchaseWindow.h"
#include "ui/shop/MainRewardRow.h"
#include "ui/shop/PassTierRow.h"
#include "ui/shop/SeasonMissionRow.h"
#include "ui/shop/ShopBanner.h"
#include "ui/shop/ShopRow.h"
#include "ui/slots/TileContent.h"
#include "ui/system/GUIScene.h"

namespace game {

// Passes

// Whether the thing belongs to the next big reward, which stands beside the list.
static bool IsOfNextReward(const Thing& thing) {
    // The search starts at the thing itself and climbs through its parents until a name begins
    // like one of these. It ends without a match above the topmost object, where parent() gives
    // null.
    const SceneObject* above = thing.object;
    const auto isOne = [](const std::string& name) {
        return name.starts_with("nextTarget") || name.starts_with("m_ListItemBigReward") ||
               name.starts_with("Slot_NextTarget");
    };
    while (above && !isOne(above->name)) above = above->parent();
    return above != nullptr;
}
// The tier of the next big reward is in the list, too. There the player takes the reward, and sees what he has taken.
static void NameNextReward(const UISheet& tiers, const Label& label, const SceneObject& slotForAll, PartDraft& part) {
    // The label beside the list repeats the label of its tier, and this text is the only link
    // between the two. If no tier has it, nothing is removed below, but the things still get their
    // new names.
    const auto rows = tiers.GetAllItemDatas<PassTierState>();
    const auto tier = std::ranges::find(rows, std::string(label.text), &PassTierState::label);
    std::erase_if(part.things, [&](const Thing& thing) {
        // The test for a missing tier has to come first, as the lines below read the tier.
        if (!IsOfNextReward(thing) || tier == rows.end()) return false;
        const bool isForAll = IsWithin(*thing.object, slotForAll);
        const AchievementRewardState state = isForAll ? (*tier)->state : (*tier)->premiumState;
        // A completed reward for all can be taken at once, one of the pass only after the pass is
        // bought. So a completed reward of a pass that isn't bought stays beside the list, while
        // those that wait or are finished are left to the list.
        const bool waits = state == AchievementRewardState::Completed && (isForAll || (*tier)->isBought);
        return waits || state == AchievementRewardState::Finished;
    });
    for (Thing& thing : part.things) {
        if (!IsOfNextReward(thing)) continue;
        const bool isForAll = IsWithin(*thing.object, slotForAll);
        thing.name = Said(isForAll ? "The big reward:" : "The big reward with the pass:") + " " + thing.name;
    }
}
static void TellPass(const GUI_SeasonPassWindow& season, PartDraft& part) {
    // The first slot holds the reward for all. Whatever else belongs to the next reward counts as
    // the pass's.
    NameNextReward(*season.pages[GUI_SeasonPassWindow::Rewards].list, *season.m_lblNextTargetTier,
                   season.nextTarget.objectAt(0), part);
    // While the lock is breaking, the window is still changing, so the draft is marked as
    // unfinished. A mark set before stays.
    part.isTyping |= season.premiumLock.IsBreaking();
}
static void TellPass(const GUI_NewbiePassPopup& newcomer, PartDraft& part) {
    NameNextReward(*newcomer.sheet_Reward, *newcomer.lbl_NextTargetPoint, newcomer.Slot_NextTargetReward.object(),
                   part);
    part.isTyping |= newcomer.premiumLock.IsBreaking();
}
static void TellPass(const GUI_EventPopup& events, PartDraft& part) {
    const EventPassPage& pass = *events.ChallengePass;
    NameNextReward(*pass.m_SheetRewardItem, *pass.m_lblBigRewardPoint, pass.m_ListItemBigReward.objectAt(0), part);
}

// Rows

// A reward that can't be taken now reacts to touches itself, and the button below it does nothing.
static void NameTracks(const PassTierRow& tier, RowDraft& row) {
    // Both tracks of a tier, the normal and the special one, are handled alike, and each on its
    // own: one may lose its button while the other keeps it.
    for (const auto* const track : {&*tier.normal, &*tier.special}) {
        const SceneObject& place = track->button->object();
        const Thing* const button = row.Of(*track->button);
        // The contents lie within the button's object. The button is left out by its address, or
        // it would get its own name in front.
        const auto isContent = [&](const Thing& thing) { return &thing != button && IsWithin(*thing.object, place); };
        // Without contents that react to touches, the button is the thing to use and stays.
        if (!button || std::ranges::none_of(row.things, isContent)) continue;
        for (Thing& thing : row.things) {
            if (isContent(thing)) thing.name = button->name + ": " + thing.name;
        }
        // The button may be hidden only after the loop, which still reads its name through a
        // pointer into the row's things.
        row.Hide(*track->button);
    }
}
static void TellMission(const SeasonMissionRow& block, RowDraft& row) {
    const auto& mission = *block.GetItemData();
    // This must be set before the loop below, which looks for tiles only in rows that are taken.
    row.isTaken |= mission.state == EnumMissionState::MissionFinished;
    if (mission.isLocked && block.btn_move->object().active()) row.Tell(Said("only with the pass"));
    Thing* const take = row.Of(*block.btn_receive);
    if (take && mission.isLocked) take->name += " " + Said("(opens with the pass)");  // a picture shows it
    // The tile of a taken reward shows what the player would get now, which a pass bought since may have raised.
    for (Thing& thing : row.things) {
        const auto* const tile = row.isTaken ? thing.object->get<TileContent>() : nullptr;
        if (tile) thing.name = NameOf(*tile);
    }
}
static void TellMainReward(const MainRewardRow&, RowDraft& row) {
    // The same kind of row can be read while the purchase window is closed; then these words about
    // both passes are left out.
    if (GUIScene::Instance()->IsDisplayOpened<GUI_SeasonPurchaseWindow>())
        row.BeginWith(Said("Either pass brings in the season:") + " ");
}
static void TellBought(const LevelUpRow& level, RowDraft& row) {
    if (level.go_Purchased->active()) row.Tell(Said("bought"));
}
static void NameBanner(const BannerRow& advert, RowDraft& row) {
    const auto* const banner = PaymentManager::GetPurchaseBannerByBannerID(advert.GetItemData()->id);
    // The list of payments is tested for being empty before its first entry is read. A banner that
    // is unknown, advertises no product or has no payment leads to no package, and its row keeps
    // its own texts.
    const bool isProduct =
        banner && banner->BannerType == BannerType::PRODUCT && !banner->BannerInfo.m_nPaymentKind.empty();
    const auto package =
        isProduct ? PaymentManager::PackageShop().GetbyKind(banner->BannerInfo.m_nPaymentKind[0]) : nullptr;
    if (package) row.TellOnly(package->GetPackageName());
}
static void TellStep(const PointStepRow& step, RowDraft& row) {
    const AchievementRewardState state = step.GetItemData()->state;
    // The state alone decides here: a value set before is replaced, not kept as in TellMission.
    row.isTaken = state == AchievementRewardState::Finished;
    if (state == AchievementRewardState::Completed) row.Tell(Said("to take"));
}
static void TellReward(const PurchasePointReward::Reward& reward, RowDraft& row) {
    if (reward.GetItemData()->Waits()) row.Tell(Said("to take"));
}
static void TellReward(const GUI_AdditionalRewardPopup::RewardBlock& reward, RowDraft& row) {
    const std::string name = OneLine(NameOfContent(reward.GetItemData()->rewardID));
    const auto told = std::ranges::find(row.texts, name, &Draft::Text::words);
    // The rotation brings the name to the front and keeps the order of the others: "X5", "Gold"
    // becomes "Gold", "X5". A name that isn't among the texts changes nothing.
    if (told != row.texts.end()) std::rotate(row.texts.begin(), told, told + 1);
    if (row.texts.size() > 1 && row.texts[1].words.starts_with('X')) {  // "X5": the amount
        // The amount loses its X and joins the name, so "Gold" and "X5" become "Gold 5". This
        // relies on the rotation above, which puts the name first and an amount that stood first
        // right behind it.
        row.texts[0].words += " " + row.texts[1].words.substr(1);
        row.texts.erase(row.texts.begin() + 1);
    }
    if (!reward.GetItemData()->Waits()) row.Hide(*reward.btn_Reward);  // it would only explain the reward
}

extern const std::vector<WindowTeller> kShopWindows = {
    Reads<GUI_SeasonPassWindow>(&TellPass), Reads<GUI_NewbiePassPopup>(&TellPass), Reads<GUI_EventPopup>(&TellPass)};
// TellReward is here twice, for two unrelated kinds of reward; the type given to Reads selects the
// overload.
extern const std::vector<RowTeller> kShopRows = {Reads<PassTierRow>(&NameTracks),
                                                 Reads<SeasonMissionRow>(&TellMission),
                                                 Reads<MainRewardRow>(&TellMainReward),
                                                 Reads<LevelUpRow>(&TellBought),
                                                 Reads<BannerRow>(&NameBanner),
                                                 Reads<PointStepRow>(&TellStep),
                                                 Reads<PurchasePointReward::Reward>(&TellReward),
                                                 Reads<GUI_AdditionalRewardPopup::RewardBlock>(&TellReward)};

}  // namespace game
