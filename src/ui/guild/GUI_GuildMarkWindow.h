// Changes the guild's mark: a symbol on a background, and the colour of its land.
#pragma once
#include "ui/guild/OwnGuildWindow.h"
#include "ui/sheets/UISheet.h"

namespace game {

class GUI_GuildMarkWindow final : public OwnGuildWindow {
public:
    struct Mark {  // kinds in the tables
        int symbol = 0, background = 0, color = 0;
        bool operator==(const Mark&) const = default;
    };
    using PARAM = Mark;  // what is chosen at first; without it, the guild's present mark
    struct ItemData {
        int Mark::*part = nullptr;
        int kind = 0;
        bool isChosen = false;
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        Bound<Sprite> spr_Mark{"spr_Mark"};
        Bound<SceneObject> go_Selected{"go_Selected"};

    protected:
        void OnUpdatedBlock(const ItemData& item) override;
    };
    Bound<Sprite> spr_Symbol{"spr_Symbol"}, spr_Background{"spr_Background"}, spr_LandColor{"spr_LandColor"};
    Bound<UISheet> sheet_Symbols{"sheet_Symbols"}, sheet_Backgrounds{"sheet_Backgrounds"},
        sheet_LandColors{"sheet_LandColors"};
    Bound<UIButtonEx> btn_Change{"btn_Change"};
    Bound<Label> lbl_Price{"btn_Change/lbl_Price"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    static Mark OfGuild();
    void ShowAll();
    void ShowPrice();
    void OnChoose(ItemData& item);
    void OnClickChange();

    Mark m_chosen;
};

}  // namespace game
