// Lets the player choose one of several rewards: for a day's attendance, or for a rank of the guild's festival. There
// the player may also pay gems to get all of them.
//     Open<GUI_SelectRewardPopup>({.CurrentKind = rank, ._AttendanceType =
//     GUI_SelectRewardPopup::RewardType::GUILDFESTIVAL});
#pragma once
#include <functional>

#include "engine/Animator.h"
#include "ui/buttons/UIButtonEx.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/slots/GUI_UnitSlot.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_SelectRewardPopup final : public PopupDisplay {
public:
    enum class RewardType { NONE, ATTENDANCE, GUILDFESTIVAL };
    struct PARAM {
        std::int64_t CurrentKind = 0, CurrentStep = 0;  // AttendanceTYPE and day, or the festival's rank
        std::int64_t Type = 0;                          // KIND of the attendance's run
        RewardType _AttendanceType{};
        std::function<void(bool isChosen)> EventCB = {};
        std::int64_t nGemPrice = 0;
        std::function<void()> GemButtonCB = {};  // the player may pay instead; EventCB isn't called then
    };
    struct Offer {
        std::int32_t index = 0;  // the server's number for the reward
        ObjID reward;
    };
    class RewardItem final : public UISheetBlock<Offer> {
    public:
        BoundGroup<ItemSlot> m_ItemSlot{"m_ItemSlot"};
        BoundGroup<UnitSlot> m_UitSlot{"m_UitSlot"};
        Bound<Label> m_lbl_Dec{"m_lbl_Dec"};
        Bound<UIButtonEx> m_btn_Select{"m_btn_Select"};

    protected:
        void OnInitialized() override { NotifyOnClick(m_btn_Select); }
        void OnUpdatedBlock(const Offer& offer) override;
    };

    Bound<Label> m_lbl_Title{"m_lbl_Title"}, m_lblGem{"m_goGem/m_lblGem"};
    Bound<UISheet> m_RewardList{"m_RewardList"};
    Bound<Animator> m_AnimationOpen{""};
    Bound<SceneObject> m_goGem{"m_goGem"};
    Bound<UIButtonEx> m_btnGem{"m_goGem/m_btnGem"};

protected:
    void OnBuilt() override;
    void OnClosed(bool forced) override;

private:
    std::vector<Offer> Offers() const;
    void ShowAll();
    void OnSelect(Offer& offer);
    void OnClickGem();

    PARAM m_param;
};

}  // namespace game
