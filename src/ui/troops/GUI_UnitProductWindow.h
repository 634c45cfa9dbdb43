// Orders units from a factory. The player chooses a kind from a list and sees its figures and sockets.
//     Open<GUI_UnitProductWindow>({.buildingKind = eBuildingKind::BARRACK});
#pragma once
#include "engine/Animator.h"
#include "model/troops/UnitOrder.h"
#include "ui/controls/CountSelector.h"
#include "ui/controls/EventDiscount.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/messages/MessageBox.h"
#include "ui/sheets/NeedSheet.h"
#include "ui/slots/GUI_UnitSlot.h"
#include "ui/troops/SocketSlot.h"

namespace game {
struct UserTimedTaskObj;
namespace proto {
struct GS_BUILDING_PRODUCT_ASSIGN_ACK;
struct GS_BUILDING_PRODUCT_ASSIGN_BY_ACCELERATION_ACK;
}  // namespace proto

class GUI_UnitProductWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    struct PARAM {
        eBuildingKind buildingKind{};
        std::int64_t selectItemKind = 0;     // the unit that is selected at first
        bool openAccelerationPopup = false;  // for the unit that is being made
    };
    // The kind of unit that each factory's window selects when it opens next; 0: the player's last choice.
    static inline std::int64_t reserveSelectKINDSoldier = 0;
    static inline std::int64_t reserveSelectKINDVehicle = 0;
    static inline std::int64_t reserveSelectKINDAircraft = 0;
    static void ForgetReserved() { reserveSelectKINDAircraft = 0; }  // the others stay until they are used

    // The way back to the window that makes this unit, for a window that the player leaves to get what is missing.
    static MessageBox::WayBack WayTo(EnumCategory units, const ObjID& unit);

    struct UnitRow : TutorialSheetItem {
        ObjID unit;
        std::int64_t owned = 0;
        std::optional<std::string> lock;  // the factory's level that unlocks the unit; none: not locked
        std::int64_t secondsLeft = 0;     // until the units in training are ready
        float partLeft = 0;
        bool operator==(const UnitRow& other) const {
            return unit == other.unit && owned == other.owned && lock == other.lock && secondsLeft == other.secondsLeft;
        }
    };
    class UnitBlock : public UISheetBlock<UnitRow> {
    public:
        BoundGroup<UnitSlot> unitSlot{"unitSlot"};

    protected:
        void OnUpdatedBlock(const UnitRow& row) override;
        void OnStateSelected() override { (*unitSlot)->SetSelect(true); }
        void OnStateUnselected() override { (*unitSlot)->SetSelect(false); }
    };
    struct Stat {
        Bound<Label> lbl_abilityText{"lbl_abilityText"}, lbl_abilityValue{"lbl_abilityValue"};
        Bound<Label> lbl_abilityValue_ADD{"lbl_abilityValue_ADD"}, lbl_enhanceValue{"lbl_enhanceValue"};
        Bound<Sprite> spr_abilityIcon{"spr_abilityIcon"};
        Bound<UIButtonEx> btnEnhance{"btnEnhance"};
    };
    enum { MaxLife, Damage, Defense, Critical, GunDamage, MissileDamage, kStats };

    Bound<SceneObject> obj_Soldier_BG{"obj_Soldier_BG"}, obj_Vehicle_BG{"obj_Vehicle_BG"};
    Bound<SceneObject> obj_Aircraft_BG{"obj_Aircraft_BG"};
    Bound<UISheet> m_sheetUnitList{"m_sheetUnitList"};
    Bound<Label> lblContents{"lblContents"};

    // The order
    CountSelector count{{.slider = "sliderProductCount",
                         .minus = "btnMinus",
                         .plus = "btnPlus",
                         .sliderRoundsDown = true,
                         .stepsClick = false}};
    Bound<UIButtonEx> btnMinus{"btnMinus"}, btnPlus{"btnPlus"};
    Bound<Label> lblProductCount{"lblProductCount"};
    NeedSheet needs{"m_sheetProductRequirement"};
    Bound<UIButtonEx> btnProduct{"btnProduct"}, btnImmediateProduct{"btnImmediateProduct"};
    Bound<UIButtonEx> btnProductAcceleration{"btnProductAcceleration"};
    Bound<Label> lblProduct{"btnProduct/lblProduct"}, lblProductRecuitTime{"btnProduct/lblProductRecuitTime"};
    Bound<Label> lblImmediateProduct{"btnImmediateProduct/lblImmediateProduct"};
    Bound<Label> lblImmediateProductPrice{"btnImmediateProduct/lblImmediateProductPrice"};
    Bound<Label> lblProductAccelerationTime{"btnProductAcceleration/lblProductAccelerationTime"};
    BoundGroup<EventDiscount> immediateDiscount{"immediateDiscount"}, productDiscount{"productDiscount"};
    Bound<SceneObject> m_goAutoResourceUse_Tooltip{"m_goAutoResourceUse_Tooltip"};

    // Accelerators that are used with the order
    Bound<UIButtonEx> m_btnAutoAcceleration{"m_btnAutoAcceleration"};
    Bound<SceneObject> m_goAutoAccelerationCheck{"m_btnAutoAcceleration/m_goAutoAccelerationCheck"};
    Bound<SceneObject> m_goAutoAcceleration{"m_goAutoAcceleration"};
    Bound<Label> m_lblAutoAccelerationInfo{"m_goAutoAcceleration/m_lblAutoAccelerationInfo"};
    Bound<Animator> m_aniEffect{"m_goEffectRoot"}, m_aniEffect_Model{"m_goEffect_Model"};

    // The unit
    Bound<Label> lblBottomDetailTitle{"lblBottomDetailTitle"};
    BoundGroups<Stat> stats{"obj_abilityGroup", kStats};
    Bound<Animator> anim_abilityOpen{"anim_abilityOpen"};
    Bound<UIButtonEx> btn_abilityDetailInfo{"btn_abilityDetailInfo"};
    Bound<SceneObject> go_DetailInfoPos{"go_DetailInfoPos"};
    BoundGroups<SocketSlot> lst_Socket{"lst_Socket", SocketSlot::kMost};

    std::string MainTitle() const override;
    bool IsWorking() const { return m_wasWorking; }  // after closing: as it was then

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnRefreshed(const Param& param, bool opening) override;
    void OnClosed(bool forced) override;

private:
    using Task = Ptr<const UserTimedTaskObj>;
    EnumCategory Units() const { return UnitOrder::UnitsOf(m_factory); }
    UnitOrder Order() const { return {m_factory, m_kind, count.Count()}; }
    Task Work() const;     // the current production; null: none
    bool IsReady() const;  // finished units wait in the factory
    PARAM WayBack() const { return {m_factory, m_kind}; }

    void ShowFactory();
    void ShowList();
    std::int64_t KindToShow(const PARAM* asked) const;
    void RememberKind(std::int64_t kind) const;  // for the next time that the window opens
    void SelectKind(std::int64_t kind);
    void OnFocusUnit(UnitRow& row) { m_sheetUnitList->SelectItemAt(m_sheetUnitList->GetIndexOf(row)); }
    void OnSelectUnit(UnitRow& row);
    void OnUnitsChanged();
    void OnFactoryChanged();
    void OnWorkChanged();
    void Tick();

    // GUI_UnitProductOrder.cpp
    void OnCount(std::int64_t chosen);
    void ShowOrder();
    void ShowNeeds();
    void ShowButtons();
    std::int64_t PriceAtOnce() const;  // in gold
    Routine ShowBoxHint();
    void OnClickProduct();
    void OnClickImmediate();
    void BuyNow(std::int64_t task, UnitOrder order, std::int64_t gold);
    void TellThereIsNoRoom();
    bool CanAccelerate(std::int64_t ordered) const;
    void OnClickAutoAcceleration();
    void OnClickAcceleration();
    void ProductWithAccelerators(const std::vector<ObjID>& boxes);
    void SetAutoAcceleration(bool on);
    void KeepAutoAcceleration();
    void TellOfAcceleration(const std::string& text);
    Routine HideTip();
    Routine PlayToggleEffect();
    Routine PlayModelEffect();
    void OnMade(const proto::GS_BUILDING_PRODUCT_ASSIGN_ACK& answer);
    void OnMadeFaster(const proto::GS_BUILDING_PRODUCT_ASSIGN_BY_ACCELERATION_ACK& answer);

    // GUI_UnitProductDetails.cpp
    void ShowUnit();
    void ShowModel();
    void ShowSockets();
    void UnlockSockets();
    Routine OpenUnlocked();
    void OnClickEnhance(EnumBuffCategory stat);
    void OnClickSocket();
    void OnClickDetails();

    eBuildingKind m_factory{};  // stays the same while the window is open
    std::int64_t m_kind = 0;    // of the unit that is shown
    bool m_wasWorking = false;  // whether the factory was working when last checked
    bool m_usesAccelerators = false;
    std::optional<bool> m_hasHinted;  // whether the player was told that boxes are opened; none: the order is new
    RoutineHandle m_hint, m_tip, m_toggleEffect, m_modelEffect, m_unlocking;
};

}  // namespace game
