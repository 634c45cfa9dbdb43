// The bar above a full window, with a back button, the window's title, the player's resources, and help. A window opens
// the bar for itself; the bar closes with the window:
//     class GUI_MarketWindow : public WindowDisplay, public IUseWindowTitleMenuBar {
//         std::string MainTitle() const override { return Util::Text("MARKET_TITLE"); }
//     };
//     Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this, .style = eWindowTitleMenuBarStyle::Market});
#pragma once
#include <functional>

#include "engine/Animator.h"
#include "ui/main/ResourcePointTopMenuBar.h"

namespace game {

struct DATA_BASE_INFO_PAYMENT;
struct DATA_BASE_INFO_RESOURCEPOINT;
struct UI_GACHA_UPDATE;

struct IUseWindowTitleMenuBar {
    virtual ~IUseWindowTitleMenuBar() = default;
    virtual std::string MainTitle() const = 0;
    virtual std::string SubTitle() const { return {}; }
    virtual bool ConfirmToPressESCFromTitleMenu() { return true; }
    virtual void OnGoBackFromTitleMenu();  // closes the window and reopens the one before it
};
struct IUseWindowTitleMenuBarToClose : IUseWindowTitleMenuBar {  // going back reopens no other window
    void OnGoBackFromTitleMenu() override;
};
struct IUseWindowTitleMenuBarBuildingInfo {  // shown instead of the titles
    virtual ~IUseWindowTitleMenuBarBuildingInfo() = default;
    virtual std::string BuildingNameTitle() const = 0;
    virtual std::string BuildingLevelTitle() const = 0;
};

class GUI_WindowTitleMenuBar final : public ResourcePointTopMenuBar {
public:
    struct PARAM {
        Ref<GUIDisplayBase> targetDisplay;
        bool justRefresh = false;  // the window stays the same: only the texts are new
        eWindowTitleMenuBarStyle style = eWindowTitleMenuBarStyle::ResourcePointOnly;
        bool fullScreen = true;  // the world behind the window gets no touches
        bool openChattingBar = true;
        Param baseParam;  // what the window was opened with; used when going back to it
        std::int64_t HelpPopupKIND = 0;
        std::string ContentsBtnTextKey;
        std::function<void()> OnClickContentBtn;
    };

    BoundList<SceneObject> m_activateList{"m_activateList", static_cast<int>(eWindowTitleMenuBarStyle::Count)};
    Bound<Animator> m_animatorForEffect{"m_animatorForEffect"};
    Bound<Button> m_btnHelp{"m_btnHelp"}, m_btnContents{"m_btnContents"};
    Bound<Label> m_lblContentsBtn{"m_btnContents/m_lblContentsBtn"};
    Bound<SceneObject> Cumulative_amount{"Cumulative_amount"};
    Bound<Label> lbl_Value{"Cumulative_amount/lbl_Value"};

    void PlayOpenAnimation() { m_animatorForEffect->play("gui_windowtitlemenubar_out", 0, 0.01f); }
    void PlayCloseAnimation() { m_animatorForEffect->play("gui_windowtitlemenubar_in", 0, 0.01f); }
    void SetAnimatorForEffect(bool active) { m_animatorForEffect->setEnabled(active); }
    void SetCumulative_amount(bool active) { Cumulative_amount->setActive(active); }
    void SetLabelCumulative_amount(std::int64_t total);

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnRefreshed(const Param& param, bool opening) override;
    void OnClosed(bool forced) override;
    void OnUpdateGameEvent(const EventIDs& eventIDs) override;
    bool ConfirmToPressESC() override;
    void GoBack() override;
    bool OnKeyDown(Key key) override;

private:
    void Serve(const PARAM& param);
    void SetFullScreen(bool fullScreen, bool hideCamera);
    void Follow(GUIDisplayBase* target);
    void OnTargetDisplayClosed(GUIDisplayBase& target, bool forced);
    void ShowTitles();
    void OnClickHelp();
    void OnClickContents();
    void OnClickCoupon();
    void OnResourcesChanged(const DATA_BASE_INFO_RESOURCEPOINT& changed);
    void OnGemsChanged(const DATA_BASE_INFO_PAYMENT& changed);
    void OnTicketsBought(const UI_GACHA_UPDATE& bought);

    std::int64_t m_helpPopupKIND = 0;
    std::function<void()> m_onClickContentBtn;
    bool m_fullScreenMode = false, m_hidesCamera = false;
};

}  // namespace game
