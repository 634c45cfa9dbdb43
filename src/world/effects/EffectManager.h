// Plays the effects of the world, by their kind in CLIENT_EFFECT_INFO or by an asset's name:
//     const Ref<EffectEntity> smoke = EffectManager::PlayEffect(kind, &building, {.onFinished = {this, &X::OnSmoke}});
//     if (smoke) smoke->Stop();
// What can't be played gives an empty Ref. For an effect that lasts as long as a condition holds, use KeptEffect.
#pragma once
#include <cstdint>
#include <span>
#include <string_view>
#include <utility>

#include "core/EnumsFwd.h"
#include "core/ObjID.h"
#include "data/tables/CLIENT_EFFECT_INFO.h"
#include "world/effects/EffectEntity.h"

namespace game {

struct EffectPlay {
    Vec3 position{0, 0, 0};  // relative to the owner if the effect is attached to it; else in the world
    Quat rotation{1, 0, 0, 0};
    std::optional<Quat> fixedRotation = {};  // in the world, whichever way the owner of an attached effect turns
    Callable<void()> onFinished = {};        // called when the effect ends by itself
    bool keepsSize = false;                  // the owner's scale doesn't change its size
    bool isHeld = false;  // its EffectBunch or KeptEffect ends it, not the times in its row; all its sounds are heard
    // When a unit in battle lacks the effect's slot: true plays the effect at the unit itself, as held effects always
    // do; false plays it without an owner.
    bool orAtOwner = false;
};

// How an effect looks. If the effect has a kind, this comes from the table.
struct EffectLook {
    static constexpr float kUntilStopped = 1e9f;  // for `lifeTime`

    Vec3 scale{1, 1, 1};
    bool ignoreParentScale = false;  // only together with `follow`
    bool attach = false;             // its object hangs below the owner
    bool follow = false;             // moves and turns with the owner, and ends with it unless it has a `lifeTime`
    bool ignoreParentRot = false;    // keeps the rotation of its template in the world
    float lifeTime = 0, destroyDelayTime = 0;
    std::vector<std::string> animStateNames = {};
};

class EffectManager {
public:
    static Ref<EffectEntity> PlayEffect(std::int64_t kind, SceneObject* owner = nullptr, const EffectPlay& play = {});
    static Ref<EffectEntity> PlayEffect(const CLIENT_EFFECT_INFO::tagTABLE& row, SceneObject* owner = nullptr,
                                        const EffectPlay& play = {});
    // Plays nothing unless the id is an effect's or of the given category.
    static Ref<EffectEntity> PlayEffect(const ObjID& id, EnumCategory category, SceneObject* owner = nullptr,
                                        const EffectPlay& play = {});
    static std::vector<Ref<EffectEntity>> PlayEffects(std::span<const ObjID> ids, EnumCategory category,
                                                      SceneObject* owner = nullptr, const EffectPlay& play = {});
    static Ref<EffectEntity> PlayEffect(std::string_view assetName, SceneObject* owner, const EffectLook& look = {},
                                        const EffectPlay& play = {});
    static void PlaySounds(const CLIENT_EFFECT_INFO::tagTABLE& row, const EffectEntity& effect);  // all of the row's
    static void StopPlayingEffects();              // all effects, whoever plays them
    static bool Holds(const SceneObject& object);  // whether the object is the parent of all effects without an owner
};

// Effects that end together: with the bunch, and so with the routine that holds it.
class EffectBunch {
public:
    EffectBunch() = default;
    EffectBunch(EffectBunch&&) = default;
    ~EffectBunch() { Clear(); }
    void Add(Ref<EffectEntity> effect) { m_effects.push_back(std::move(effect)); }
    void Clear() {
        for (const Ref<EffectEntity>& effect : std::exchange(m_effects, {})) {
            if (effect) effect->Stop();
        }
    }

private:
    std::vector<Ref<EffectEntity>> m_effects;
};

}  // namespace game
