// To search the field map takes a point, or gold from who has none left. Of the two buttons the right one is shown.
//     SearchButtons search{"btn_Search", "btn_SearchCash", "btn_SearchCash/lbl_Price"};
//     search.Bind(*this, [this] { Search(); }, [this] { return Param(m_param); });  // and the way back from the shop
//     search.Show();
#pragma once
#include "core/Enums.h"
#include "ui/controls/Controls.h"

namespace game {

class SearchButtons : WindowPart {
public:
    static constexpr EnumResourcePoint kPoint = EnumResourcePoint::CommanderSearchPoint;

    SearchButtons(const char* withPoint, const char* withGold, const char* price)
        : withPoint(withPoint), withGold(withGold), price(price) {}
    void Bind(
        GUIDisplay& window, std::function<void()> search, std::function<Param()> wayBack = [] { return Param(); });
    void Show(bool isFree = false) const;  // then neither is asked for

    Bound<UIButtonEx> withPoint, withGold;
    Bound<Label> price;
};

}  // namespace game
