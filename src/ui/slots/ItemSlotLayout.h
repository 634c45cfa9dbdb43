// One of the looks of an item slot: a tile, a piece of equipment, a big piece of equipment or a hero's piece. Each look
// has only some of the widgets; references to the others stay empty, and setting them has no effect.
#pragma once
#include "engine/Animator.h"
#include "engine/Widgets.h"

namespace game {

class ItemSlotLayout : public Component {
public:
    enum UIType { ITEM, EQUIP_NORMAL, EQUIP_BIG, HERO_PIECE, END };
    static constexpr const char* kNames[END] = {"SlotItem", "SlotEquipmentNormal", "SlotEquipmentBIG", "HeroPieceItem"};

    // A widget that only these layouts have.
    template <class T, UIType... Layouts>
    class Of : public Ref<T> {
    public:
        explicit Of(const char* path) { declareField(this, {0, path, 1, &Bind, nullptr}); }

    private:
        static void Bind(void* field, const BoundField& info, SceneObject& root) {
            if (!((root.name == kNames[Layouts]) || ...)) return;
            static_cast<Ref<T>&>(*static_cast<Of*>(field)) = bindOne<T>(root.findOrMake(info.path));
        }
    };
    template <class T>
    using OfItem = Of<T, ITEM>;
    template <class T>
    using OfEquipment = Of<T, EQUIP_NORMAL, EQUIP_BIG>;
    template <class T>
    using OfTiles = Of<T, ITEM, HERO_PIECE>;
    template <class T>
    using OfSmall = Of<T, ITEM, EQUIP_NORMAL>;

    Bound<Sprite> sprIcon{"sprIcon"};
    Bound<SceneObject> goSelected{"goSelected"}, goNew{"goNew"};

    OfTiles<Label> lblCount{"lblCount"};
    OfTiles<Sprite> sprGradeBackGround{"sprGradeBackGround"};
    OfTiles<SceneObject> goDetailView{"goDetailView"}, goLockCondition{"goLockCondition"};
    Of<SceneObject, ITEM, EQUIP_NORMAL, HERO_PIECE> goCheckCompletion{"goCheckCompletion"};
    Of<SceneObject, ITEM, EQUIP_NORMAL, EQUIP_BIG> goDimmed{"goDimmed"};
    Of<Sprite, ITEM, EQUIP_NORMAL, EQUIP_BIG> sprCountBack{"sprCountBack"};
    OfSmall<SceneObject> goChecked{"goChecked"}, goFxNode{"goFxNode"};

    OfItem<Animator> animator{"animator"};
    OfItem<Sprite> sprIcon02{"sprIcon02"}, sprUnitTier{"goUnitTier/sprUnitTier"}, sprQuestion{"sprQuestion"};
    OfItem<SceneObject> goFirest{"goFirest"}, goBan{"goBan"}, goBonus{"goBonus"}, goHeroRecruit{"goHeroRecruit"};
    OfItem<SceneObject> goUnitTier{"goUnitTier"}, goLock{"goLock"}, goTimeBack{"goTimeBack"};
    OfItem<SceneObject> goProductionLv{"goProductionLv"}, goLimiteTime{"goLimiteTime"}, goTimeEvent{"goTimeEvent"};
    OfItem<Label> lblProductionLv{"goProductionLv/lblProductionLv"}, lblBuffText{"lblBuffText"},
        lblTimeInfo{"lblTimeInfo"};
    OfItem<Label> lblLockText{"goLock/lblLockText"}, lblLimiteTime{"goLimiteTime/lblLimiteTime"},
        lblTimeEvent{"goTimeEvent/lblTimeEvent"};
    OfItem<Sprite> sprLimiteTime{"goLimiteTime/sprLimiteTime"};  // fills up as the time runs out

    OfEquipment<Label> lblLevel{"lblLevel"}, lblAwaken{"goAwaken/lblAwaken"};
    OfEquipment<Sprite> sprBackGround{"sprBackGround"}, sprTier{"goTier/sprTier"}, sprSetGroupIcon{"sprSetGroupIcon"};
    OfEquipment<SceneObject> goTier{"goTier"}, goAwaken{"goAwaken"}, goBetter{"goBetter"}, goEquipLock{"goEquipLock"};
    OfEquipment<ProgressBar> barProgress{"barProgress"};

    std::string EnableAnimationKey;  // the animator's state that plays whenever the tile is shown
};

}  // namespace game
