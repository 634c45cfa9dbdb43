/*
 * Draws one attendance run as a line of days, with two more lines for the premium package, and
 * lets the player take today's reward. The run is looked up anew for each full draw, so a run that
 * has ended or begun again is noticed then. A touch on today's usual reward only sends a request
 * or opens the choice. The change event that follows starts a routine that highlights the day,
 * waits and closes the popup. While that routine is held, a missing run doesn't close the popup
 * early. The space beside the days goes to either the package or two banners.
 */
#include "ui/events/GUI_EventWeekPopup.h"

#include "core/QDebug.h"
#include "core/content/Defines.h"
#include "core/events/Raise.h"
#include "core/time/TimeCheck.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_SHOP_PACKAGE_INFO.h"
#include "data/tables/COMMON_ATTENDANCE_INFO.h"
#include "data/tables/COMMON_SELECTREWARD_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/AchievementContainer.h"
#include "net/proto/GS_COMMANDER.h"
#include "platform/sdk/Common.h"
#include "platform/shop/PaymentManager.h"
#include "platform/shop/ShopRules.h"
#include "requests/FunnelLog.h"
#include "requests/Heroes.h"
#include "ui/controls/WebPicture.h"
#include "ui/events/BannerWays.h"
#include "ui/events/GUI_SelectRewardPopup.h"
#include "ui/messages/MessageBox.h"
#include "ui/shop/GUI_ShopWindow.h"
#include "ui/shop/PurchasePrompts.h"
#include "ui/tooltips/ToolTip.h"
#include "world/sound/SoundManager.h"

namespace game {

using Attendances = COMMON_ATTENDANCE_INFO;

void GUI_EventWeekPopup::OnBuilt() {
    using Me = GUI_EventWeekPopup;
    NeedParam(m_param);
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_ATTENDANCE, ID::UI_PAYMENT_COMPLETE, ID::SHOP_CATALOGUE_CHANGED});
    Draws(&Me::ShowBanners, {ID::UI_SHORTCUT_BANNER_SUCCESS});
    ReceiveGameEvent(&Me::OnChanged);
    Every(1s, &Me::Tick);
    BindSheetEvent(_AttendanceSheet, eSheetEvent::ItemClicked, &Me::OnDay);
    _AttendanceSheet->m_itemAccumDirection = eDirection::LeftToRight;
    for (const auto& line : _AdditionAttendanceSheet) {
        BindSheetEvent(line, eSheetEvent::ItemClicked, &Me::OnDay);
        line->m_itemAccumDirection = eDirection::LeftToRight;
    }
    BindControlEvent(btn_Confirm, &Me::OnClickConfirm);
    BindControlEvent(btn_LockButton, &Me::OnClickPayment);
    BindControlEvent(btn_PremiumSheetInfo, &Me::OnClickPremiumInfo);
    for (std::size_t i = 0; i < kBanners; ++i)
        BindControlEvent(btn_BannerButton[i], &Me::OnClickBanner, static_cast<int>(i));
}
void GUI_EventWeekPopup::OnOpened(const Param&) {
    SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_EVENT);
    // A closing routine left from the last opening would otherwise close the popup soon after it
    // appears again.
    m_end.stop();
}

void GUI_EventWeekPopup::OnClosed(bool) {
    Util::CloseToolTip();
}

void GUI_EventWeekPopup::Tick() {
    // ShowBanners hides the picture objects, so an active one counts as arrived. One picture alone
    // doesn't bring out the buttons.
    const bool haveCome =
        std::ranges::all_of(_BannerTexture, [](const auto& banner) { return banner->object().activeSelf(); });
    for (const auto& button : btn_BannerButton) Show(button, haveCome);
    // Redraws when the day changes while the popup is open. ShowAll stores the new day, so this
    // isn't repeated each second as long as the run goes on.
    if (!Util::IsToday(m_day)) ShowAll();
}

// The days

// A run that begins anew may bring other rewards. Its type then differs, and it is found by its kind.
Ptr<const AttendanceObj> GUI_EventWeekPopup::Run() const {
    const auto& runs = User::AttendanceContainer();
    if (const auto run = runs.GetActivateAttendance(m_param.attendance.AttendanceTYPE)) return run;
    // This lookup can also return a run that isn't active, so the flag is tested before the run is
    // used.
    const auto run = runs.GetData(static_cast<std::int64_t>(m_param.attendance.KIND));
    return run && run->Activated ? run : nullptr;
}
// Takes the Sequence of the first row whose AttendanceKIND equals the run's type, then reads the
// table again with the run's KIND and that Sequence. The result is null if either lookup finds
// nothing, and ShowAll allows for that.
static const Attendances::tagTABLE* RowOf(const AttendanceToShow& shown) {
    for (const auto& row : Attendances::Instance().GetTABLE()) {
        if (row.AttendanceKIND == shown.AttendanceTYPE)
            return Attendances::Instance().GetTABLE(static_cast<std::int64_t>(shown.KIND), row.Sequence);
    }
    return nullptr;
}
void GUI_EventWeekPopup::ShowAll() {
    const auto run = Run();
    if (!run) {
        if (m_end) return;  // the last day's reward has been taken, and is still being shown
        QDebug::LogError("{0}: no attendance of type {1} goes on.", PrefabID(), m_param.attendance.AttendanceTYPE);
        return Close();
    }
    m_day = Util::GetTodayMorning();
    const auto* const row = RowOf(m_param.attendance);
    // Exactly one of the two roots below is visible. A run of type 2 or higher gets the banners
    // even if its row carries the premium flag.
    const bool hasPremium = IsFirstKind() && row && row->PremiumFlag != 0;
    Show(_Root_Addition, hasPremium);
    Show(_Root_Banner, !hasPremium);
    Show(lbl_comment, IsFirstKind());
    Util::TextureTo(mainChar_Texture, row ? row->TextureName : "");
    ShowDays(*run);
    ShowOffer();
}

// A day brings one thing, or a choice between several. The server remembers what was chosen.
static std::int64_t ChoiceOf(const Attendances::tagATTENDANCE& row) {
    // The first reward names the choice, and further ones are ignored. A day without rewards gives
    // 0.
    return row.Rewards.empty() ? 0 : static_cast<std::int64_t>(row.Rewards[0].KIND());
}
// Gives an empty ObjID if the option is missing or has no properties. The overload below relies on
// this to notice a failed lookup. Options count from 1.
static ObjID RewardOf(std::int64_t choice, std::int64_t index) {
    const auto* const option = COMMON_SELECTREWARD_INFO::Instance().GetTABLE(choice, index);
    return option && !option->Properties.empty() ? option->Properties[0] : ObjID();
}
// Without a choice, a reward is named only if there is a single option. With three options the
// result stays empty, and the day is drawn as a question. With a choice, that option is used, and
// an index that leads to no reward falls back to option 1.
static ObjID RewardOf(const Attendances::tagATTENDANCE& row, std::optional<std::int64_t> chosen) {
    const std::int64_t choice = ChoiceOf(row);
    if (!chosen)
        return COMMON_SELECTREWARD_INFO::Instance().GetTABLE(choice).size() == 1 ? RewardOf(choice, 1) : ObjID();
    const ObjID reward = RewardOf(choice, *chosen);
    return reward.IsEmpty() ? RewardOf(choice, 1) : reward;
}
static std::vector<int> PackagesOfPremium() {
    constexpr std::int64_t kPremium = 300;
    const auto* const row = CLIENT_SHOP_PACKAGE_INFO::Instance().GetTABLE(kPremium);
    // A missing row gives an empty list, so PremiumPackage then finds no package and no offer is
    // made.
    return row ? std::vector<int>(row->PackageKinds.begin(), row->PackageKinds.end()) : std::vector<int>();
}
static Ptr<PackageShopData> PremiumPackage() {  // null if the shop doesn't know the package
    Ptr<PackageShopData> found;
    for (const int kind : PackagesOfPremium()) {
        // The last kind that the shop knows wins: of kinds 5, 6 and 7, with only 5 and 6 known, 6
        // is returned.
        if (const auto package = PaymentManager::PackageShop().GetbyKind(kind)) found = package;
    }
    return found;
}
void GUI_EventWeekPopup::ShowDays(const AttendanceObj& run) {
    const auto package = PremiumPackage();
    const bool isBought = package && package->bBuyItem;
    std::vector<Day> days;
    std::array<std::vector<Day>, kLines> premium;
    // One pass fills all three lines, with one entry for each table row in each, so an index means
    // the same day in every sheet.
    for (const auto& row : Attendances::Instance().GetCollectATTENDANCE(m_param.attendance.AttendanceTYPE)) {
        const int step = static_cast<int>(row.Step);
        const DayState state = StateOf(run, step);
        std::optional<std::int64_t> chosen;
        // At this point days.size() is the index of the day being built, because it is added
        // further down. For the third row it is 2, which picks the third stored choice. A taken
        // day without a stored choice gets 0.
        if (state == DayState::Taken)
            chosen = days.size() < run.AttendanceProperties.size() ? run.AttendanceProperties[days.size()].Sequence : 0;
        // Once today's reward is taken, its state is no longer Today, so the received flag and the
        // current step are needed to keep the day marked.
        const bool isCurrent = state == DayState::Today || (run.IsReceivedToday() && step == run.CurrStep);
        days.push_back({.step = step, .reward = RewardOf(row, chosen), .state = state, .isCurrent = isCurrent});
        for (std::size_t line = 0; line < kLines; ++line) {
            // Until the package is bought, these days count as Later, so they show their rewards
            // but no check and no current mark. A line for which the day has no premium reward
            // gets an empty one.
            premium[line].push_back({.step = step,
                                     .reward = line < row.PremiumRewards.size() ? row.PremiumRewards[line] : ObjID(),
                                     .state = isBought ? state : DayState::Later,
                                     .isPremium = true,
                                     .isCurrent = isBought && isCurrent});
        }
    }
    const auto current = std::ranges::find(days, true, &Day::isCurrent);
    // Worked out before days is moved away, and then used to scroll all three sheets alike.
    // Without a current day they begin at the first.
    const int place = current == days.end() ? 0 : static_cast<int>(current - days.begin());
    _AttendanceSheet->ShowItems<AttendanceBlock>(std::move(days), &Day::step);
    _AttendanceSheet->SetViewPositionToItemAt(place);
    for (std::size_t line = 0; line < kLines; ++line) {
        _AdditionAttendanceSheet[line]->ShowItems<AttendanceBlock>(std::move(premium[line]), &Day::step);
        _AdditionAttendanceSheet[line]->SetViewPositionToItemAt(place);
    }
}
void GUI_EventWeekPopup::AttendanceBlock::OnUpdatedBlock(const Day& day) {
    // An empty reward means a choice on a usual day only. On a premium line it means that the day
    // brings nothing there.
    const bool isTaken = day.state == DayState::Taken, isToChoose = day.reward.IsEmpty() && !day.isPremium;
    ShowText(lbl_Day, day.isPremium ? "" : Util::TextFormat("COMMON_UI_ATTENDANCE_DAY", day.step));
    Util::LabelColorTo(lbl_Day, day.isCurrent ? FONT_COLOR::WHITE_1 : FONT_COLOR::GRAY_1);
    itemReward->Show(day.reward);
    if (isToChoose) {
        // The slot has just been given an empty reward, so it is switched on explicitly before the
        // question mark is put into it.
        game::Show(&itemReward.object(), true);
        (*itemReward)->MakeEmpty();
        (*itemReward)->SetGradeBackgroundSprite("");
    }
    (*itemReward)->SetQuestion(isToChoose);
    (*itemReward)->SetCollider(false);  // a touch is for the whole day
    (*itemReward)->SetCheckCompletion(isTaken && !day.isPremium);
    // A taken day carries one of two marks: usual days use the slot's own check, and premium days
    // use this sprite.
    game::Show(spr_Check, isTaken && day.isPremium);
    nudge.Show(day.state == DayState::Today && !day.isPremium ? "FX_UI_SELECT_GUID" : "");
}

void GUI_EventWeekPopup::OnDay(Day& day) {
    const AttendanceToShow& shown = m_param.attendance;
    const auto* const row = Attendances::Instance().GetATTENDANCE(shown.AttendanceTYPE, day.step);
    // Usual days need rewards and a RewardsType of 1, which also makes Rewards[0] below valid.
    // Premium days need only the row, since a touch on them can do no more than open a tooltip.
    if (!row || (!day.isPremium && (row->Rewards.empty() || row->RewardsType != 1))) return;
    Util::CloseToolTip();
    if (day.state == DayState::Today && !day.isPremium) {
        const auto type = static_cast<std::int32_t>(shown.KIND);
        // A single option leaves nothing to choose, so it is asked for directly as option 1. The
        // day isn't marked as taken here: that waits for the changed data.
        if (COMMON_SELECTREWARD_INFO::Instance().GetTABLE(ChoiceOf(*row)).size() == 1) {
            AskOnce<proto::GS_COMMANDER_ATTENDANCE_REWARD_ACK>(SendHandle::SendGS_COMMANDER_ATTENDANCE_REWARD_REQ, type,
                                                               shown.AttendanceTYPE, day.step, 1);
        } else {
            Open<GUI_SelectRewardPopup>({.CurrentKind = shown.AttendanceTYPE,
                                         .CurrentStep = day.step,
                                         .Type = type,
                                         ._AttendanceType = GUI_SelectRewardPopup::RewardType::ATTENDANCE});
        }
        return;
    }
    if (day.reward.IsEmpty()) {
        // Nothing has been chosen yet, so the tooltip is for the day's first reward, which stands
        // for the whole choice.
        if (!day.isPremium) Util::OpenToolTip(row->Rewards[0]);
        return;
    }
    // A Day doesn't say which sheet it belongs to, so each is searched in turn. The first that has
    // a block for it gives the place for the tooltip.
    for (const auto& sheet : {Ref<UISheet>(_AttendanceSheet), Ref<UISheet>(_AdditionAttendanceSheet[0]),
                              Ref<UISheet>(_AdditionAttendanceSheet[1])}) {
        const auto* const block = sheet->GetSheetBlockHandler<AttendanceBlock>(sheet->GetIndexOf(day));
        if (block) return Util::OpenToolTip(day.reward, block->itemReward.object(), {.positionOffset = {0, 30}});
    }
}

// Shows the player the reward for a moment, and then closes the popup.
void GUI_EventWeekPopup::OnChanged(const DATA_BASE_INFO_ATTENDANCE& changed) {
    if (changed.ChangedSteps.empty()) return;
    const auto step = changed.ChangedSteps.find(m_param.attendance.AttendanceTYPE);
    // A change in other runs only doesn't close this popup, but the achievement event below is
    // still raised.
    if (step != changed.ChangedSteps.end()) {
        // If a second change comes during the wait, the wait starts again for the new step, and
        // the earlier routine can't close the popup in the middle of it.
        m_end.stop();
        m_end = run(EndWith(step->second));
    }
    Raise(DATA_BASE_INFO_ACHIEVEMENT_EVENT{});  // the event's shortcut loses its mark
}
// The step is taken by value, because the routine goes on after the change event it came from is
// gone.
Routine GUI_EventWeekPopup::EndWith(int step) {
    co_await nextFrame();  // until the day is drawn as taken
    const int place = _AttendanceSheet->FindItemIndexByData<Day>([step](const Day& day) { return day.step == step; });
    // The day may have no block, for instance when it isn't in view. Then the highlight is
    // skipped, but the wait and the closing still follow.
    if (auto* const block = _AttendanceSheet->GetSheetBlockHandler<AttendanceBlock>(place)) {
        (*block->itemReward)->SetSelected(true);
        block->nudge.Show("FX_UI_EVENTWEEK_01");
    }
    co_await seconds(2.5);
    Tell(1);
    Close();
}
void GUI_EventWeekPopup::OnClickConfirm() {
    Tell(2);
    Close();
}
// The answer is 1 when the popup closes by itself after a reward, and 2 when the player confirms.
// Other steps and other types send nothing.
void GUI_EventWeekPopup::Tell(int answer) const {
    constexpr std::int64_t kFirstDay = 390050;
    const AttendanceToShow& shown = m_param.attendance;
    if (shown.AttendanceTYPE == 1 && shown.Step == 1) Util::SendFunnelLog(kFirstDay, {answer});
}

// The run's package

void GUI_EventWeekPopup::ShowOffer() {
    const auto package = PremiumPackage();
    const bool isOffered = package && !package->bBuyItem && package->CurrentPrice > 0 &&
                           !Util::BlockWasforInvasion(Util::WASBlockType::ATTENDANCE);
    Show(btn_LockButton, isOffered);
    Show(spr_TitleBack, isOffered);
    // The package may be null past this point, so the price must not be read before this return.
    if (!isOffered) return;
    const PriceTexts price = package->GetPrice();
    Util::TextTo(lbl_LockButtonTitle, "COMMON_UI_ATTENDANCE_LOCK_REMOVE");
    // The price texts depend on the store, so a loading text stands in until a later draw finds
    // the store ready.
    lbl_LockButtonValue->text = PaymentManager::ReadyStore() ? price.strPrice : Util::Text("SHOP_PURCHASE_LOADING");
    lbl_LockButtonDiscount->text = price.strOriginPrice;
}
void GUI_EventWeekPopup::OnClickPayment() {
    const auto package = PremiumPackage();
    // Checked again on the click, since the package may have been bought or have left the shop
    // after the button was drawn.
    if (!package || package->bBuyItem) return;
    Util::ShowPackagePurchaseCheckBox(package->PackageKind);
    PaymentManager::BackgroundUpdateShop();
}
void GUI_EventWeekPopup::OnClickPremiumInfo() {
    MessageBox::Show(Util::Text("COMMON_UI_ATTENDANCE_TITLE_GROUP_011"),
                     Util::Text("COMMON_UI_ATTENDANCE_TITLE_GROUP_012"));
}

// Banners

void GUI_EventWeekPopup::ShowBanners() {
    const auto& banners = PaymentManager::Instance().ShortcutBannerInfos;
    for (std::size_t i = 0; i < kBanners; ++i) {
        Show(btn_BannerButton[i], false);  // until both pictures have come
        Show(_BannerTexture[i], false);
        // Pictures are loaded only if there are enough banners for both places. With one banner,
        // both places stay hidden.
        if (banners.size() >= kBanners)
            Util::SetTexture(_BannerTexture[i], banners[i].BannerInfo.m_nBannerImageURL, nullptr);
    }
}
void GUI_EventWeekPopup::OnClickBanner(int index) {
    const auto& banners = PaymentManager::Instance().ShortcutBannerInfos;
    if (static_cast<std::size_t>(index) >= banners.size()) return;
    // A copy, because the banner is still read after Close. The page address below refers into
    // this copy, so the copy must outlive it.
    const UserEventBannerInfo banner = banners[static_cast<std::size_t>(index)];
    Close();
    const std::string& page = banner.BannerInfo.m_nBanner_ClickURL;
    // A banner with a web page but no address just closes the popup.
    if (banner.BannerType == BannerType::URL && !page.empty()) Corvane::Common::ShowWebviewByUI(true, page, {});
    if (banner.BannerType == BannerType::PRODUCT) GUI_ShopWindow::OpenPackage(ProductInShop(banner.BannerInfo));
}

static const Named<GUI_EventWeekPopup> s_named;

}  // namespace game
