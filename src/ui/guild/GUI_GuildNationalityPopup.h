// Lets a player choose the flag of a guild.
//     Open<GUI_GuildNationalityPopup>({.nationality = now, .onChosen = {this, &GUI_X::OnNationality}});
#pragma once
#include "engine/Callable.h"
#include "ui/sheets/UISheet.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_GuildNationalityPopup final : public PopupDisplay {
public:
    struct PARAM {
        // Decides where the sheet is scrolled to at the start; the blocks don't mark it.
        int nationality = 0;
        // Receives the KIND of the clicked flag, and may be left empty.
        Callable<void(int nationality)> onChosen = {};
    };
    // Its item is the bare KIND; flag and name are looked up on each update.
    class Block : public UISheetBlock<int> {
    public:
        Bound<Sprite> spr_Flag{"spr_Flag"};
        Bound<Label> lbl_Name{"lbl_Name"};

    protected:
        void OnUpdatedBlock(const int& nationality) override;
    };
    // Returns the KIND values in table order, which is also the order of the blocks.
    static std::vector<int> AllNations();
    Bound<UISheet> sheetNations{"sheetNations"};

protected:
    void OnBuilt() override;

private:
    void ShowNations();
    void OnNation(int& nationality);
    PARAM m_param;
};

}  // namespace game
