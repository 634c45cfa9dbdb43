// Lets the player choose which skill of a hero to enhance, and shows the price.
//     Open<GUI_SkillEnhancePopup>({.heroID = hero});
#pragma once
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_SkillEnhancePopup final : public PopupDisplay {
public:
    struct PARAM {
        ObjID heroID;
    };
    struct SkillItemData {
        ObjID SkillID;  // as the hero's grade lists it, with its level in Value1
        std::int64_t enhance = 0, most = 0;
        bool isSelected = false;
        bool CanEnhance() const { return enhance < most; }
        bool operator==(const SkillItemData&) const = default;
    };
    class SkillBlock : public UISheetBlock<SkillItemData> {
    public:
        static constexpr const char* OBJECTID = "SheetBlock";
        Bound<Sprite> spr_Icon{"spr_Icon"}, spr_Selected{"spr_Selected"};
        Bound<Label> lbl_Level{"lbl_Level"}, lbl_Enhance{"lbl_Enhance"};
        Bound<SceneObject> go_Text{"go_Text"};  // why the skill can't be enhanced
        Bound<Label> lbl_Text{"go_Text/lbl_Text"};

    protected:
        void OnUpdatedBlock(const SkillItemData& item) override;
    };
    class PieceBlock : public UISheetBlock<ObjID> {  // with how many the player has
    public:
        static constexpr const char* OBJECTID = "SheetBlock";
        BoundGroup<ItemSlot> itemSlot{"itemSlot"};

    protected:
        void OnUpdatedBlock(const ObjID& pieces) override;
    };

    Bound<UISheet> sheet_SkillList{"sheet_SkillList"}, sheet_AmountPiece{"sheet_AmountPiece"};
    Bound<Label> lbl_NeedPiece{"lbl_NeedPiece"}, lbl_Option{"lbl_Option"};
    Bound<UIButtonEx> btn_Enhance{"btn_Enhance"}, btn_Guide{"btn_Guide"};

protected:
    void OnBuilt() override;

private:
    void Begin();
    void ShowAll();
    void ShowPrice();
    std::vector<SkillItemData> Skills() const;  // those for explore battles first
    void OnClickSkill(SkillItemData& item);
    void OnClick_Enhance();

    PARAM m_param;
    ObjID m_skill;  // the chosen skill
};

}  // namespace game
