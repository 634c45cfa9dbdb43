// Asks for a last confirmation before an item gives levels to a hero: shows what he will be, and then what he has
// become.
//     Open<GUI_HeroLevelUpDetailPopup>({.HeroID = hero, .ItemKind = item, .LevelUpValue = 3});
#pragma once
#include "engine/Animator.h"
#include "ui/slots/GUI_HeroSlot.h"
#include "ui/system/PopupDisplay.h"

namespace game {
namespace proto {
struct GS_INVEN_USE_HEROLEVELUP_ACK;
}

class GUI_HeroLevelUpDetailPopup final : public PopupDisplay {
public:
    struct PARAM {
        ObjID HeroID;
        std::int64_t ItemKind = 0, LevelUpValue = 0;
    };
    struct HeroLvInfo {
        Bound<Label> m_lbl_Name{"m_lbl_Name"}, m_lbl_CurrentLv{"m_lbl_CurrentLv"}, m_lbl_NextLv{"m_lbl_NextLv"};
    };
    Bound<Label> m_lbl_Title{"m_lbl_Title"}, m_lbl_Dec{"m_lbl_Dec"};
    BoundGroup<HeroSlot> m_HeroSlot{"m_HeroSlot"};
    BoundGroups<HeroLvInfo> m_List_HeroInfo{"m_List_HeroInfo", 2};  // level and command points
    Bound<UIButtonEx> m_btn_Use{"m_btn_Use"}, m_btn_Cancel{"m_btn_Cancel"}, m_btn_Confirm{"m_btn_Confirm"};
    Bound<Animator> m_AnimEffect{"m_AnimEffect"};

protected:
    void OnBuilt() override;

private:
    void Begin();
    void ShowAll();
    void ShowRisen(const HeroObj& hero);
    void ShowHero(const HeroObj& hero) const;
    void ShowButtons(bool usable);
    void OnClickUse();
    void OnClickClose() { Close(); }
    void OnAnswer(const proto::GS_INVEN_USE_HEROLEVELUP_ACK* answer, const IPACKET_ERROR* error);
    void OnConnectionChanged() { ShowButtons(true); }  // the answer may never come

    PARAM m_param;
    std::int64_t m_level = 0;  // the hero's, when the popup opened
    bool m_isDone = false;
};

}  // namespace game
