// Shows the grades of the hero who helps the sniper, and what each grade brings.
#pragma once
#include "ui/controls/HeroStars.h"
#include "ui/sheets/UISheetBlock.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_SniperLvGradePopup final : public PopupDisplay {
public:
    struct PARAM {
        ObjID HeroID;  // the hero's kind
    };
    struct ItemData {
        std::string szName, szDec, szLv, szSpriteKey;
    };
    class BuffBlock final : public UISheetBlock<ItemData> {
    public:
        static constexpr const char* OBJECTID = "buff_block";
        Bound<Label> m_lbl_Title{"m_lbl_Title"}, m_lbl_Dec{"m_lbl_Dec"}, m_lbl_Lv{"m_lbl_Lv"};
        Bound<Sprite> m_spr_Icon{"m_spr_Icon"};

    protected:
        void OnUpdatedBlock(const ItemData& item) override;
    };
    struct GradGroup {
        Bound<UIButtonEx> btn_Grad{"btn_Grad"};
        Bound<SceneObject> go_Select{"go_Select"};
    };

    Bound<UISheet> m_Sheet_Buff{"m_Sheet_Buff"};
    Bound<UIButtonEx> m_btn_Left{"m_btn_Left"}, m_btn_Right{"m_btn_Right"}, m_btn_OK{"m_btn_OK"};
    BoundGroups<GradGroup> m_list_Grad{"m_list_Grad", HeroStars::kCount};
    HeroStars stars{"go_ActiveGrade", "limitGrade", HeroStars::Size::Big};  // the hero's own grade

protected:
    void OnBuilt() override;

private:
    void Begin();
    void ShowAll();
    void OnClickLeft();
    void OnClickRight();
    void OnClickOk() { Close(); }
    void SelectGrade(int star);
    void Browse(const Util::HeroStep& step);
    std::int64_t Kind() const { return static_cast<std::int64_t>(m_param.HeroID.KIND()); }

    PARAM m_param;
    Ptr<const HeroObj> m_hero;  // null: the player doesn't have the hero
    Util::HeroStep m_browsed;
};

}  // namespace game
