// The base class of all views of objects on the field map: how an object looks, what floats over it, and what a touch
// does. A view belongs to one object, so it never has to be reset; WFieldObjContainer makes and removes it. A new kind
// needs a class like this one and a line in FieldKinds.cpp:
//     class WOFViewMonster final : public WOViewField {
//         void Refresh() override {
//             WOViewField::Refresh();
//             m_disturbed.Show(Record().Shield() ? kind : 0, object());
//         }
//     };
#pragma once
#include <span>
#include <string>

#include "core/EnumsFwd.h"
#include "core/Ptr.h"
#include "core/events/EventParam.h"
#include "engine/Bound.h"
#include "model/field/FieldObjectData.h"
#include "world/IWorldObjUI.h"
#include "world/effects/KeptEffect.h"

namespace game {
class WorldPlates;

class WOViewField : public IWorldObjUI {
public:
    Bound<SceneObject> Center{"Center"};                                    // where effects are played
    Links<SceneObject> NormalServer{"NormalServer"}, WorldWar{"WorldWar"};  // parts that only one kind of server shows
    Links<SceneObject> ScaleTargets{"ScaleTargets"};                        // parts that grow as the camera moves away

    ObjID OID() const override { return m_record->MyObjID; }
    const FieldObjectData& Record() const { return *m_record; }  // the last record, once the object is gone
    const std::string& Asset() const { return m_asset; }
    SceneObject& Part(std::string_view name) const;  // of the model, at any depth; made if it is missing
    CellRect Ground() const { return {Record().Cell(), m_volume, m_volume}; }

    // Updates the view from its record and the state of the game: at first, and after each change of either.
    virtual void Refresh();
    virtual void OnGameEvent(std::string_view /*eventID*/, const EventParam& /*param*/) {}  // that names the object
    virtual double Leave() { return 0; }  // the object is gone; returns for how many seconds the view stays

    void PlayExplosion();
    bool CanCounterAttack() const;
    void PlayCounterAttack(Vec3 direction);

    void OnClick() override;
    void OnOrder(eWorldObjectOrder order) override;

protected:
    virtual int MenuType() const { return 0; }  // one of its category's menus; 0: no menu, only selected
    virtual std::span<const eWorldObjectOrder> Orders() const { return {}; }  // orders to pass on to FieldOrders
    virtual void PlayClickSound() const;
    // Shows what floats over the object, by plates.Keep; nothing while it is off the screen. Usually this is its name.
    virtual void ShowPlates(WorldPlates& plates, bool isOnScreen);
    virtual void ShowArea() const {}  // called when its menu has opened

    bool IsOnScreen() const { return m_isOnScreen; }
    virtual bool CanClick() const;  // false in a closed region
    bool TakeClick();               // the first part of each click; false: ignore it
    void OpenMenu(std::int64_t category, std::int64_t type);
    void SeamlessZoomIn() const;                                            // moves the camera to the object
    void PlayInItsPlace(std::int64_t effect, const SceneObject& at) const;  // for effects that outlast the view
    void ShowDamage();                                                      // smoke and fire
    void ShowBonus(WorldPlates& plates, bool isOnScreen);                   // the bonus that the player gets there
    void ShowRally(WorldPlates& plates, bool isOnScreen);  // a rally of the player's guild that starts there

private:
    friend class WFieldObjContainer;
    void ShowServerParts() const;
    void ScaleTo(float zoom);

    Ptr<const FieldObjectData> m_record;
    std::string m_asset;
    int m_volume = 1;
    float m_scale = 1;
    Vec3 m_touchSize{0};
    bool m_isOnScreen = true;
    KeptEffect m_damaged, m_fired, m_bonus;
    Ref<EffectEntity> m_explosion, m_counterAttack;
};

// Plays an explosion. It only shakes the camera if the player has a march to the object.
Ref<EffectEntity> PlayExplosionOf(const ObjID& id, SceneObject& at);

}  // namespace game
