// Lets a member choose how many steps of a research or a building of his guild he pays for with gold.
//     Open<GUI_DonationGoldPopup>({.titleKey = "…", .descKey = "…", .max = steps, .gold = price, .onChosen = give});
#pragma once
#include "ui/controls/CountSelector.h"
#include "ui/messages/MessageBox.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_DonationGoldPopup final : public PopupDisplay {
public:
    struct PARAM {
        std::string_view titleKey, descKey;
        int min = 1, max = 0;              // max < min: the popup closes at once
        Callable<std::int64_t(int)> gold;  // price of this many steps
        Callable<void(int)> onChosen;
        std::vector<MessageBox::WayBack> wayBack;  // back from the shop, if the member lacks gold
    };
    Bound<Label> lbl_Title{"lbl_Title"}, lbl_Desc{"lbl_Desc"}, lbl_Gold{"lbl_Gold"};
    CountSelector count{{.slider = "sldCount", .minus = "btnMinus", .plus = "btnPlus", .input = "inputCount"}};
    Bound<UIButtonEx> btn_Ok{"btn_Ok"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param&) override { count.Select(m_param.min); }

private:
    void ShowAll();
    void OnCount(std::int64_t) { ShowGold(); }
    void ShowGold();
    void OnClickOk();
    int Count() const { return static_cast<int>(count.Count()); }

    PARAM m_param;
};

}  // namespace game
