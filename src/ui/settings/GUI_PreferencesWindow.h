// The menu that leads to all settings and to help. Each entry is a line of the table in the .cpp.
#pragma once
#include "engine/Animator.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/sheets/UISheet.h"

namespace game {

class GUI_PreferencesWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    struct ItemData {
        int icon = 0;
        std::string_view name;
        void (*open)(GUI_PreferencesWindow& from) = nullptr;
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        Bound<Label> lbl_menu{"lbl_menu"};
        Bound<Sprite> spr_menuIcon{"spr_menuIcon"};

    protected:
        void OnUpdatedBlock(const ItemData& item) override;
    };
    Bound<UISheet> sheetList_Preferences{"sheetList_Preferences"};
    Bound<SceneObject> m_goGoogle{"m_goGoogle"};              // only on Android, for a player who logged in with Google
    Bound<UIButtonEx> m_btnGoogle{"m_goGoogle/m_btnGoogle"};  // opens and closes the list of Google's services
    Bound<Animator> m_aniGoogle{"m_goGoogle/m_aniGoogle"};
    Bound<UIButtonEx> m_btnPgsAchievements{"m_goGoogle/m_btnPgsAchievements"};

    std::string MainTitle() const override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void ShowAll();
    void OnClick(const ItemData& item) { item.open(*this); }
    void OnClickGoogle();
    void OnClickAchievements();

    bool m_isGoogleOpen = false;
};

}  // namespace game
