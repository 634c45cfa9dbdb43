// The base of what is seen of a thing on the field map: how it looks, what floats over it, and what a touch does. It is
// there exactly while the player sees the thing, so it has no past and nothing to clear; WFieldObjContainer makes and
// ends it. One more kind is a class and a line in FieldKinds.cpp:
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
    Bound<SceneObject> Center{"Center"};                                    // where effects are
    Links<SceneObject> NormalServer{"NormalServer"}, WorldWar{"WorldWar"};  // parts that only one kind of server shows
    Links<SceneObject> ScaleTargets{"ScaleTargets"};                        // parts that grow as the camera leaves

    ObjID OID() const override { return m_record->MyObjID; }
    const FieldObjectData& Record() const { return *m_record; }  // the last one, once the thing is gone
    const std::string& Asset() const { return m_asset; }
    SceneObject& Part(std::string_view name) const;  // of its model, at any depth; else made
    CellRect Ground() const { return {Record().Cell(), m_volume, m_volume}; }

    // Looks as its record and the game say: at first, and after each change of either.
    virtual void Refresh();
    virtual void OnGameEvent(std::string_view /*eventID*/, const EventParam& /*param*/) {}  // that names it
    virtual double Leave() { return 0; }  // its thing is gone: for how many seconds it stays

    void PlayExplosion();
    bool CanCounterAttack() const;
    void PlayCounterAttack(Vec3 direction);

    void OnClick() override;
    void OnOrder(eWorldObjectOrder order) override;

protected:
    virtual int MenuType() const { return 0; }  // of its category's menus; 0: it is only selected
    virtual std::span<const eWorldObjectOrder> Orders() const { return {}; }  // that it obeys as all do
    virtual void PlayClickSound() const;
    // What floats over it, by plates.Keep; nothing while it is off the screen. Usually its name.
    virtual void ShowPlates(WorldPlates& plates, bool isOnScreen);
    virtual void ShowArea() const {}  // its menu has opened

    bool IsOnScreen() const { return m_isOnScreen; }
    virtual bool CanClick() const;  // nothing in a locked region answers
    bool TakeClick();               // what each touch does at first; false: nothing more
    void OpenMenu(std::int64_t category, std::int64_t type);
    void SeamlessZoomIn() const;                                            // the view moves there
    void PlayInItsPlace(std::int64_t effect, const SceneObject& at) const;  // also when the view goes at once
    void ShowDamage();                                                      // smoke and fire
    void ShowBonus(WorldPlates& plates, bool isOnScreen);                   // what the player gains there
    void ShowRally(WorldPlates& plates, bool isOnScreen);  // of the player's guild, which starts from there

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

// An explosion that shakes the view of whoever marches there.
Ref<EffectEntity> PlayExplosionOf(const ObjID& id, SceneObject& at);

}  // namespace game
