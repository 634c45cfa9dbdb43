// Lets the members of a guild help each other: with their tasks, and with resources for one member or for several.
//     Open<GUI_GuildSupportWindow>({.state = GUI_GuildSupportWindow::UIState::Distribute_Personal});
#pragma once
#include "ui/guild/SupportPages.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_GuildSupportWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    enum class UIState { Support, Distribute_Personal, Distribute_Random };
    struct PARAM {
        UIState state = UIState::Support;
    };

    Tabs tabs{"btn_Tab", "go_Page", 3};
    Bound<SceneObject> go_SupportLock{"go_SupportLock"};
    BoundGroup<SupportWork> work{"go_Page0"};
    BoundGroup<SupportOne> one{"go_Page1"};
    BoundGroup<SupportSome> some{"go_Page2"};
    Bound<UIButtonEx> btn_Support{"btn_Support"};
    Bound<Label> lbl_SupportButton{"btn_Support/lbl_SupportButton"}, lbl_Tip{"lbl_Tip"};
    Bound<Button> btn_DiableSupport{"btn_DiableSupport"};  // instead of btn_Support, once the action is done for today
    Bound<Label> lbl_ButtonTask{"btn_DiableSupport/lbl_ButtonTask"};

    std::string MainTitle() const override;
    using GUIDisplay::AskOnce;  // for the pages
    void OnSent();              // a page's resources have left

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void ChooseTab();
    SupportPage& Page() const;
    void OnTab(int tab);
    void AskForDepots();
    void ShowPage();
    void OnAsset(int asset);
    void OnChoice(int) { DrawSoon(); }
    void OnCount(std::int64_t) { DrawSoon(); }  // counts that limit each other change several times in a frame
    void PassTime();
    void OnClickButton() { Page().Act(*this); }
    void OnClickWork(SupportWork::ItemData& work);
    void OnClickMember(SupportOne::ItemData& member);

    PARAM m_param;
    int m_tab = -1;
};

}  // namespace game
