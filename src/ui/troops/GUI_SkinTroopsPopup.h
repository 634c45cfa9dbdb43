// Lets the player choose a skin for marching troops, and shows its buff. Raises SQUAD_SKIN_UI_UPDATE with the choice.
//     Open<GUI_SkinTroopsPopup>({.worn = kind});
#pragma once
#include "ui/controls/Controls.h"
#include "ui/sheets/UISheet.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_SkinTroopsPopup final : public PopupDisplay {
public:
    struct PARAM {
        std::int32_t worn = 0;
    };
    struct ItemData {
        std::int32_t kind = 0;
        bool isWorn = false, isChosen = false;
        std::int64_t endTime = 0;  // 0: it never expires
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        static constexpr const char* OBJECTID = "sheetblock_Customizing";
        Bound<Label> m_lblRemainedTime{"m_lblRemainedTime"};
        Bound<Label> m_lblBuffName{"m_lblBuffName"}, m_lblBuffValue{"m_lblBuffValue"};
        Bound<Sprite> m_SprSkinIcon{"m_SprSkinIcon"};
        Bound<SceneObject> m_goSelected{"m_goSelected"}, m_goIsEquip{"m_goIsEquip"};

    protected:
        void OnUpdatedBlock(const ItemData& skin) override;
    };
    Bound<UISheet> m_sheetSkins{"m_sheetSkins"};
    Bound<UIButtonEx> btn_Confirm{"btn_Confirm"};

protected:
    void OnBuilt() override;
    void OnRefreshed(const Param& param, bool opening) override;

private:
    void Begin();
    void ShowSkins();
    void Tick();
    void OnClickSkin(ItemData& skin);
    void OnClickConfirm();

    PARAM m_param;
    std::int32_t m_chosen = 0;
};

// Shows a skin's buff in these labels, or hides them if it has none.
void ShowSkinBuff(std::int64_t skinKind, Label* name, Label* value);

}  // namespace game
