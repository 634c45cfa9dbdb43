/*
 * Shares one bar among the open full windows. A window's request reaches OnRefreshed, which stores
 * it in the static list s_asked and serves the last entry, the topmost window. Serve sets style,
 * buttons and full-screen state, and Follow ties the bar to that window's closed callback. When
 * the callback fires, the next request in the list is served, or the bar closes if none is left.
 * Changes to gems, tickets and resources arrive separately as game events and update the counters.
 */
#include "ui/main/GUI_WindowTitleMenuBar.h"

#include <algorithm>

#include "core/GameFlow.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_HELP_POPUP_INFO.h"
#include "data/tables/COMMON_GACHA_INFO.h"
#include "engine/Named.h"
#include "events/UIEvents.h"
#include "model/missions/MissionGuideManager.h"
#include "model/player/ResourcePointContainer.h"
#include "platform/shop/PaymentManager.h"
#include "ui/chat/ChattingBars.h"
#include "ui/main/ResourceEffectManager.h"
#include "ui/messages/GUI_HelpInfoPopup.h"
#include "ui/shop/GUI_CouponListPopup.h"
#include "ui/system/GUIScene.h"
#include "ui/system/GUIWorkspace.h"
#include "ui/system/HistoryManager.h"
#include "world/camera/GameCameraController.h"
#include "world/field/WOFViewCellCluster.h"

namespace game {

// What the open windows have asked the bar for, with the topmost window last.
static std::vector<GUI_WindowTitleMenuBar::PARAM> s_asked;

// A window that is still opening counts as open, so its request survives. Entries whose window is
// gone must leave too, because the sort in Remember dereferences each target.
static void ForgetClosed() {
    std::erase_if(s_asked, [](const auto& asked) {
        const GUIDisplayBase* const window = asked.targetDisplay;
        return !window || !(window->IsOpening() || window->IsOpened());
    });
}
// Keeps one request per window; the target must not be null. A mere refresh leaves a stored
// request as it is, so its style and callbacks survive. Closed windows are dropped first, or a
// leftover entry would make the list look occupied.
static void Remember(const GUI_WindowTitleMenuBar::PARAM& param) {
    using PARAM = GUI_WindowTitleMenuBar::PARAM;
    ForgetClosed();
    const auto known = std::ranges::find(s_asked, param.targetDisplay, &PARAM::targetDisplay);
    if (known == s_asked.end()) {
        // A window is also drawn before it asks for the bar. Until then the bar stays with the window below, if there
        // is one.
        if (!param.justRefresh || s_asked.empty()) s_asked.push_back(param);
    } else if (!param.justRefresh) {
        *known = param;
    }
    // The stamps decide, not the order of the requests: if A has stamp 3 and B has stamp 7, a new
    // request from A is stored, but B stays last and keeps the bar.
    std::ranges::sort(s_asked, {}, [](const PARAM& asked) { return asked.targetDisplay->OpenStamp(); });
}

void IUseWindowTitleMenuBar::OnGoBackFromTitleMenu() {
    if (auto* window = dynamic_cast<GUIDisplayBase*>(this)) window->Close();
    HistoryManager::Instance().UndoUIHistory();
}
void IUseWindowTitleMenuBarToClose::OnGoBackFromTitleMenu() {
    if (auto* window = dynamic_cast<GUIDisplayBase*>(this)) window->Close();
}

void GUI_WindowTitleMenuBar::OnBuilt() {
    using Me = GUI_WindowTitleMenuBar;
    SetAlwaysTopInLayer(true);  // windows follow one another below it
    BindTitleMenuBarControls();
    Draws(&Me::ShowTitles);
    Draws(&Me::UpdateTitleMenuBar);
    BindControlEvent(m_btnHelp, &Me::OnClickHelp);
    BindControlEvent(m_btnContents, &Me::OnClickContents);
    BindControlEvent(m_BtnCoupon, &Me::OnClickCoupon);
    ReceiveGameEvent(&Me::OnResourcesChanged);
    ReceiveGameEvent(&Me::OnGemsChanged);
    ReceiveGameEvent(&Me::OnTicketsBought);
    ReceiveGameEvent(ID::DISPATCH_GACHA_REWARD, &Me::UpdateTitleMenuBar);
    ReceiveGameEvent(ID::USE_ITEM_EVENT, &Me::UpdateResourcePointGroupPosition);
    ReceiveGameEvent(ID::DATA_BASE_INFO_MISSION, &Me::UpdateResourcePointGroupPosition);
    // Resource and payment news arrive in two ways: the handlers above announce the difference,
    // and OnUpdateGameEvent redraws the bar.
    ReceiveUpdatedEvents({DATA_BASE_INFO_RESOURCEPOINT::ID, DATA_BASE_INFO_PAYMENT::ID, ID::GAMESTAGE_CHANGED});
}

void GUI_WindowTitleMenuBar::OnOpened(const Param&) {
    GuiScene()->CloseDefaultMainScreenWindows();
    WOFViewCellCluster::Remove();
}

void GUI_WindowTitleMenuBar::OnRefreshed(const Param& param, bool) {
    const PARAM* const asked = param.As<PARAM>();
    if (!asked) return;
    if (asked->targetDisplay) Remember(*asked);
    if (!s_asked.empty()) Serve(s_asked.back());
    ShowTitles();  // until here, the bar shows what the last window had asked for
    UpdateTitleMenuBar();
}

// The first block runs only when the bar moves to another window. The rest runs each time, so the
// same window can ask again for another style, help page or button, but its later fullScreen value
// has no effect.
void GUI_WindowTitleMenuBar::Serve(const PARAM& param) {
    if (param.targetDisplay != m_targetWindow) {
        m_animatorForEffect->reset();  // the last window may have moved the bar away
        SetAnimatorForEffect(true);
        SetCumulative_amount(false);
        SetFullScreen(param.fullScreen, param.style != eWindowTitleMenuBarStyle::RecommendShop);
        Follow(param.targetDisplay);
    }
    m_ParamBase = param.baseParam;
    m_style = param.style;
    for (std::size_t i = 0; i < m_activateList.size(); ++i) {
        m_activateList[i]->setActive(static_cast<int>(i) == static_cast<int>(m_style));
    }
    param.openChattingBar ? Util::OpenChattingBar() : Util::CloseChattingBar();
    m_helpPopupKIND = param.HelpPopupKIND;
    m_btnHelp->setIsEnabled(m_helpPopupKIND != 0);
    m_onClickContentBtn = param.OnClickContentBtn;
    m_lblContentsBtn->text = Util::Text(param.ContentsBtnTextKey);
}

// Others hide the world, too, so only what was hidden here is shown again.
void GUI_WindowTitleMenuBar::SetFullScreen(bool fullScreen, bool hideCamera) {
    // Input and camera are touched only on a change, so repeated calls don't hold or hide twice.
    // The camera is hidden only in full screen and not for RecommendShop: going from a full-screen
    // market window to a full-screen shop of that style keeps the input held, but shows the camera
    // again.
    GUIWorkspace* workspace = GuiScene()->Workspace();
    if (fullScreen != m_fullScreenMode && workspace) workspace->HoldInputToWorld(fullScreen);
    m_fullScreenMode = fullScreen;
    hideCamera = hideCamera && fullScreen;
    if (std::exchange(m_hidesCamera, hideCamera) != hideCamera) GameCameraController::HideController(hideCamera);
    FullScreenParam notice;
    notice.fullScreen = fullScreen;
    InvokeNotifyToParent(notice);
}

// Leaves the old window's callback before joining the new one, so a window that no longer has the
// bar can't close or refresh it. Null only leaves.
void GUI_WindowTitleMenuBar::Follow(GUIDisplayBase* target) {
    const Callable<void(GUIDisplayBase&, bool)> closed(this, &GUI_WindowTitleMenuBar::OnTargetDisplayClosed);
    if (m_targetWindow) m_targetWindow->onClosedCallback.remove(closed);
    m_targetWindow = target;
    if (target) target->onClosedCallback.add(closed);
}
void GUI_WindowTitleMenuBar::OnTargetDisplayClosed(GUIDisplayBase&, bool) {
    ForgetClosed();
    // The request is copied because the refresh runs Remember, which erases from and sorts the
    // very list that holds it.
    s_asked.empty() ? Close() : Refresh(Param(PARAM(s_asked.back())));
}

// Building info wins if a window offers both interfaces. All four texts are set each time, so none
// remains from the window served before.
void GUI_WindowTitleMenuBar::ShowTitles() {
    const auto* titles = dynamic_cast<IUseWindowTitleMenuBar*>(m_targetWindow.get());
    const auto* building = dynamic_cast<IUseWindowTitleMenuBarBuildingInfo*>(m_targetWindow.get());
    SetTitle(titles && !building ? titles->MainTitle() : "");
    SetSubTitle(titles && !building ? titles->SubTitle() : "");
    SetBuildingNameTitle(building ? building->BuildingNameTitle() : "");
    SetBuilidingLevelTitle(building ? building->BuildingLevelTitle() : "");
}

// Follow comes first, so the target can't call back into a closing bar. It also resets
// m_targetWindow, so the next request counts as a new window even if the same one asks again.
void GUI_WindowTitleMenuBar::OnClosed(bool) {
    Follow(nullptr);
    s_asked.clear();
    Util::CloseChattingBar();
    GuiScene()->OpenDefaultMainScreenWindows();
    SetFullScreen(false, false);
    m_animatorForEffect->setEnabled(true);
}

// Going back

void GUI_WindowTitleMenuBar::GoBack() {
    if (!m_targetWindow) return Close();
    if (auto* window = dynamic_cast<IUseWindowTitleMenuBar*>(m_targetWindow.get())) window->OnGoBackFromTitleMenu();
}
bool GUI_WindowTitleMenuBar::OnKeyDown(Key key) {
    const bool wentBack = ResourcePointTopMenuBar::OnKeyDown(key);
    // A guide that waits for a touch of the back button accepts the key, too.
    if (wentBack) MissionGuideManager::InvokeCheckNextStep(m_btnMenuBarGoBack->object());
    return wentBack;
}
// During a cutscene the key is refused without asking the window.
bool GUI_WindowTitleMenuBar::ConfirmToPressESC() {
    auto* window = dynamic_cast<IUseWindowTitleMenuBar*>(m_targetWindow.get());
    return !GameFlow::IsInCutscene() && (!window || window->ConfirmToPressESCFromTitleMenu());
}

// Buttons

void GUI_WindowTitleMenuBar::OnClickHelp() {
    if (m_helpPopupKIND == CLIENT_HELP_POPUP_INFO::KIND_GACHA_INFO) {
        GuiScene()->OpenDisplay("GUI_GachaListPopup");
    } else {
        GUI_HelpInfoPopup::Open(m_helpPopupKIND);
    }
}
void GUI_WindowTitleMenuBar::OnClickContents() {
    // The callback is optional, and calling an empty std::function throws.
    if (m_onClickContentBtn) m_onClickContentBtn();
}
void GUI_WindowTitleMenuBar::OnClickCoupon() {
    GUI_CouponListPopup::OpenUI();
}

void GUI_WindowTitleMenuBar::SetLabelCumulative_amount(std::int64_t total) {
    lbl_Value->text = *Format("{0:N0}", total);
    UpdateResourcePointGroupPosition();
}

// Counters

void GUI_WindowTitleMenuBar::OnResourcesChanged(const DATA_BASE_INFO_RESOURCEPOINT& changed) {
    InvokeResourceChangeEvent(changed.m_diffamount);
}
// Announces the change on the first active gem counter only, so it doesn't appear twice. Reserved
// effects start last, after the counters have been updated.
void GUI_WindowTitleMenuBar::OnGemsChanged(const DATA_BASE_INFO_PAYMENT& changed) {
    for (const PointType gems : {PointType::Gem, PointType::GachaGem}) {
        if (!CheckActiveStatusByType(gems)) continue;
        InvokeResourceChangeEvent(gems, changed.m_ChangeGemValue);
        break;
    }
    UpdateTitleMenuBar();
    ResourceEffectManager::PlayResserv();
}
void GUI_WindowTitleMenuBar::OnTicketsBought(const UI_GACHA_UPDATE& bought) {
    const auto& draws = COMMON_GACHA_INFO::Instance();
    for (const auto& [item, amount] : bought.PurchaseItemList) {
        const auto kind = static_cast<std::int64_t>(item.KIND());
        // Kind 0 must not reach the comparisons, where it would match a draw whose ticket lookup
        // gives 0.
        if (kind == 0) continue;
        if (kind == draws.GetTicketKindByGachaKIND(COMMON_GACHA_INFO::CONST_BASIC_GACHA_KIND)) {
            InvokeResourceChangeEvent(PointType::GachaBasicTicket, amount);
        } else if (kind == draws.GetTicketKindByGachaKIND(COMMON_GACHA_INFO::CONST_PREMIUM_GACHA_KIND)) {
            InvokeResourceChangeEvent(PointType::GachaPremiumTicket, amount);
        }
    }
    UpdateTitleMenuBar();
}

void GUI_WindowTitleMenuBar::OnUpdateGameEvent(const EventIDs& eventIDs) {
    if (eventIDs.contains(DATA_BASE_INFO_RESOURCEPOINT::ID) || eventIDs.contains(DATA_BASE_INFO_PAYMENT::ID)) {
        UpdateTitleMenuBar();
    }
    const bool stageChanged = eventIDs.contains(ID::GAMESTAGE_CHANGED);
    if (stageChanged && GuiScene()->ShownDefaultMainScreenWindow()) GuiScene()->CloseDefaultMainScreenWindows();
    PaymentManager::GetCouponList();
}

static const Named<GUI_WindowTitleMenuBar> s_named;

}  // namespace game
