// Founds a guild with a name, a tag, a language and a flag. Its master chooses all else later.
#pragma once
#include <vector>

#include "ui/buttons/UIButtonEx.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_GuildCreatePopup final : public PopupDisplay {
public:
    Bound<Input> ipt_Name{"ipt_Name"}, ipt_NickName{"ipt_NickName"};
    Bound<UIButtonEx> btn_Language{"btn_Language"}, btn_Nationality{"btn_Nationality"}, btn_Create{"btn_Create"};
    Bound<Label> lbl_Language{"btn_Language/lbl_Language"}, lbl_Price{"btn_Create/lbl_Price"};
    Bound<Sprite> spr_Nationality{"btn_Nationality/spr_Nationality"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void ShowChoice();
    void ShowPrice();
    void OnClickLanguage();
    void OnClickNationality();
    void OnNationality(int nationality);
    void OnClickCreate();

    std::vector<int> m_languages;  // to choose from; the first is chosen
    int m_nationality = 0;
};

}  // namespace game
