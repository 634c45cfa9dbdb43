// Tells which hero is on the way to the player, and the time of arrival.
//     Open<GUI_AccelPopup>({hero, GUI_AccelPopup::PARAM::UIType::AchieveHero, EnumAcceleration::AchieveHero});
#pragma once
#include "core/EnumsFwd.h"
#include "core/Ptr.h"
#include "ui/buttons/UIButtonEx.h"
#include "ui/system/PopupDisplay.h"

namespace game {

struct UserTimedTaskObj;

class GUI_AccelPopup final : public PopupDisplay {
public:
    struct PARAM {
        enum class UIType { Default, AchieveHero };
        std::int64_t KIND = 0;
        UIType uiType = UIType::Default;
        EnumAcceleration acceleration{};
    };
    static void ShowHeroInBar(std::int64_t kind);  // travels to the home base first, if need be

    Bound<Label> m_lbl_Title{"m_lbl_Title"}, m_lbl_SubTitle{"m_lbl_SubTitle"}, m_lbl_Time{"m_lbl_Time"};
    Bound<UIButtonEx> m_btn_Detail{"m_btn_Detail"}, m_btn_Move{"m_btn_Move"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnLoop() override;

private:
    bool IsOfHero() const { return m_param.uiType == PARAM::UIType::AchieveHero; }
    Ptr<const UserTimedTaskObj> FindMarch() const;
    void ShowAll();
    void OnClickDetail();
    void OnClickMove();

    PARAM m_param;
    Ptr<const UserTimedTaskObj> m_march;  // null without one, and once it has arrived
};

}  // namespace game
