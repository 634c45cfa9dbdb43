// Shows a piece of the player's equipment, with all that he can do with it. A piece that he has just made is presented
// with an animation first.
//     Open<GUI_EquipmentProductionInfo>({.piece = id, .onEnd = {this, &GUI_X::OnPieceLeft}});
#pragma once
#include "engine/Animator.h"
#include "ui/items/EquipmentCard.h"
#include "ui/system/PopupDisplay.h"

namespace game {

struct DATA_BASE_INFO_EQUIPITEM;
struct DATA_BASE_INFO_EQUIPMENT_SLOT;
struct EquipmentItemObj;
struct UPDATE_COMMANDER_EQUIPLOCK;

class GUI_EquipmentProductionInfo final : public PopupDisplay {
public:
    enum class End { Left, Worn, Sold, Upgrade, Exchange };  // Upgrade and Exchange are up to the opener
    struct PARAM {
        ObjID piece;
        bool isNew = false;
        Callable<void(const ObjID& piece, End)> onEnd = {};
    };
    BoundGroup<EquipmentCard> card{""};
    Bound<UIButtonEx> btnWear{"btnWear"}, btnSell{"btnSell"}, btnExchange{"btnExchange"}, btnUpgrade{"btnUpgrade"};
    Bound<UIButtonEx> btnAwaken{"btnAwaken"}, m_btnLock{"m_btnLock"}, btnCancel{"btnCancel"};
    Bound<Sprite> m_sprLockButton{"m_btnLock/m_sprLockButton"};
    Bound<Animator> m_aniEffectMain{"m_aniEffectMain"};
    Bound<SceneObject> m_ItemSlotFXNode{"m_ItemSlotFXNode"};
    BoundList<SceneObject> m_arrTierBarFXNode{"m_arrTierBarFXNode", EquipmentCard::kLevels};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnRefreshed(const Param& param, bool opening) override;
    void OnClosed(bool forced) override;
    bool OnTouched(SceneObject* target, bool pressed) override;

private:
    Ptr<const EquipmentItemObj> Piece() const;
    void ShowAll();
    void Present();
    void EndPresenting();
    Routine StayOpen();
    void LetTouchesClose(bool let);
    void EndWith(End end);

    void OnClickWear();
    void OnClickSell();
    void OnClickAwaken();
    void OnClickLock();
    void OnLocked(const UPDATE_COMMANDER_EQUIPLOCK& changed);
    void OnItems(const DATA_BASE_INFO_EQUIPITEM& changed);
    void OnSlots(const DATA_BASE_INFO_EQUIPMENT_SLOT& changed);

    PARAM m_param;
    End m_end = End::Left;
    Ref<SceneObject> m_background, m_levelEffect;  // effects that present a new piece
    bool m_canShorten = false;
    RoutineHandle m_staying;
};

}  // namespace game
