// Plays the result of an attempt to awaken a piece of equipment: what the piece can do now, or how much closer it has
// come.
//     Open<GUI_EquipAwakenDirectPopup>({.ItemID = piece, .isAwakenSuccess = true});  // once the model has the result
#pragma once
#include "engine/Animator.h"
#include "ui/items/AwakenGauge.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_EquipAwakenDirectPopup final : public PopupDisplay {
public:
    struct PARAM {
        ObjID ItemID;
        bool isAwakenSuccess = false;
    };
    AwakenGauge gauge{{.bar = "m_FailProgress",
                       .arrow = "m_NowArrow",
                       .end = "m_MaxArrow",
                       .points = "m_NowArrow/m_lblNowArrow",
                       .most = "m_MaxArrow/m_lblMaxArrow"}};
    Bound<UISheet> m_SheetOption{"m_SheetOption"};
    BoundGroup<ItemSlot> m_ItemSlot{"m_ItemSlot"};
    Bound<Animator> m_aniEffectMain{"m_aniEffectMain"};
    Bound<UIButtonEx> btnSkip{"btnSkip"};
    bool IsPlaying() const { return bool(m_playing); }

protected:
    void OnBuilt() override;
    void OnRefreshed(const Param& param, bool opening) override;
    void OnClosed(bool forced) override;

private:
    void ShowBefore();
    void Begin(bool isFast);
    Routine Play(bool isFast);
    Routine PlaySuccess(bool isFast);
    Routine PlayFailure(bool isFast);
    void OnClickSkip() { Begin(true); }

    PARAM m_param;
    std::int32_t m_grade = 0;                            // before the attempt
    std::int64_t m_before = 0, m_after = 0, m_most = 0;  // points of the gauge
    RoutineHandle m_playing;
};

}  // namespace game
