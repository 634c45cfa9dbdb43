// Shows a small hero beside a shortcut of the main screen who recommends a product. Closes by itself.
#pragma once
#include "data/tables/CLIENT_PRODUCT_GUIDE_INFO.h"
#include "ui/guides/ProductGuide.h"
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_ToolTip_Character_Mini final : public WindowDisplay {
public:
    struct PARAM {
        int Category = -1;
        std::vector<ObjID> NecessaryConditions;
        Vec3 Scale{1, 1, 1};
        bool UseRate = true;  // false: shown every time
    };
    Bound<SceneObject> go_Notitext{"go_Notitext"};
    Bound<Label> lbl_NotiText{"go_Notitext/lbl_NotiText"}, lbl_Move{"go_Notitext/btn_Move/lbl_Move"};
    Bound<Button> btn_Move{"go_Notitext/btn_Move"};
    GuideSpeaker speaker{"go_CharacterRoot"};

protected:
    void OnBuilt() override;
    void OnClosed(bool forced) override;

private:
    void ShowAll();
    bool IsMet(const Guide& guide, const ObjID& condition);
    void OnClickMove();

    PARAM m_param;
    const CLIENT_PRODUCT_GUIDE_INFO::tagMAIN_MENU* m_guide = nullptr;
    std::int64_t m_lacking = 0;  // pieces that the player lacks for a hero's next grade
};

}  // namespace game
