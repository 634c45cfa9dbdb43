// Shows one run of the rewards for coming back each day. A touch takes today's reward, and on some days the player may
// choose one. The run's package brings two more rewards each day.
//     Open<GUI_EventWeekPopup>({run});
#pragma once
#include "model/base/AttendanceContainer.h"
#include "ui/controls/Controls.h"
#include "ui/controls/KeptUIEffect.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_EventWeekPopup final : public PopupDisplay {
public:
    struct PARAM {
        AttendanceToShow attendance;
    };
    static constexpr std::size_t kLines = 2, kBanners = 2;

    struct Day {
        int step = 0;
        ObjID reward = {};  // empty until the player has chosen it
        DayState state{};
        bool isPremium = false;
        bool isCurrent = false;  // today's, taken or not
        bool operator==(const Day&) const = default;
    };
    class AttendanceBlock final : public UISheetBlock<Day> {
    public:
        static constexpr const char* OBJECTID = "AttendanceBlock";
        BoundGroup<ItemSlot> itemReward{"itemReward"};
        Bound<Label> lbl_Day{"lbl_Day"};
        Bound<SceneObject> spr_Check{"spr_Check"};
        KeptUIEffect nudge{"FX_Root"};

    protected:
        void OnUpdatedBlock(const Day& day) override;
    };

    Bound<UISheet> _AttendanceSheet{"_AttendanceSheet"};
    Bound<UIButtonEx> btn_Confirm{"btn_Confirm"};
    Bound<TextureWidget> mainChar_Texture{"mainChar_Texture"};
    Bound<SceneObject> lbl_comment{"lbl_comment"};

    Bound<SceneObject> _Root_Addition{"_Root_Addition"};  // what the package brings
    BoundList<UISheet> _AdditionAttendanceSheet{"_Root_Addition/_AdditionAttendanceSheet", kLines};
    Bound<UIButtonEx> btn_LockButton{"_Root_Addition/btn_LockButton"};
    Bound<Label> lbl_LockButtonTitle{"_Root_Addition/btn_LockButton/lbl_LockButtonTitle"};
    Bound<Label> lbl_LockButtonValue{"_Root_Addition/btn_LockButton/lbl_LockButtonValue"};
    Bound<Label> lbl_LockButtonDiscount{"_Root_Addition/btn_LockButton/lbl_LockButtonDiscount"};
    Bound<SceneObject> spr_TitleBack{"_Root_Addition/spr_TitleBack"};
    Bound<UIButtonEx> btn_PremiumSheetInfo{"_Root_Addition/btn_PremiumSheetInfo"};

    Bound<SceneObject> _Root_Banner{"_Root_Banner"};  // shown in its place for other runs
    BoundList<TextureWidget> _BannerTexture{"_Root_Banner/_BannerTexture", kBanners};
    BoundList<UIButtonEx> btn_BannerButton{"_Root_Banner/btn_BannerButton", kBanners};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnClosed(bool forced) override;

private:
    Ptr<const AttendanceObj> Run() const;  // null once the run is over
    bool IsFirstKind() const { return m_param.attendance.AttendanceTYPE < 2; }
    void ShowAll();
    void ShowDays(const AttendanceObj& run);
    void ShowOffer();
    void ShowBanners();
    void Tick();

    void OnDay(Day& day);
    void OnChanged(const DATA_BASE_INFO_ATTENDANCE& changed);
    Routine EndWith(int step);
    void OnClickConfirm();
    void OnClickPayment();
    void OnClickPremiumInfo();
    void OnClickBanner(int index);
    void Tell(int answer) const;  // reports how the player closed the popup on the first day

    PARAM m_param;
    DateTime m_day;  // the day that is shown as today
    RoutineHandle m_end;
};

}  // namespace game
