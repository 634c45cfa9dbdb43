// Plays the effects of the world, by their kind in CLIENT_EFFECT_INFO or by an asset's name:
//     const Ref<EffectEntity> smoke = EffectManager::PlayEffect(kind, &building, {.onFinished = {this, &X::OnSmoke}});
//     if (smoke) smoke->Stop();
// What can't be played gives an empty Ref. What stays while something holds is a KeptEffect.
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
    Vec3 position{0, 0, 0};  // from its owner; without one in the world
    Quat rotation{1, 0, 0, 0};
    std::optional<Quat> fixedRotation = {};  // in the world, whichever way the owner turns
    Callable<void()> onFinished = {};        // once it ends by itself
    bool keepsSize = false;                  // also on a scaled owner
    bool isHeld = false;     // ends with an EffectBunch, not when its row says; all its sounds are heard
    bool orAtOwner = false;  // where a unit in battle lacks its slot, as what is held always is; else it has no owner
};

// What the table says of an effect that has a kind.
struct EffectLook {
    Vec3 scale{1, 1, 1};
    bool ignoreParentScale = false;  // only of one that follows
    bool attach = false;             // hangs below its owner
    bool follow = false;             // goes where he goes, and ends with him
    bool ignoreParentRot = false;    // keeps the rotation of its template in the world
    float lifeTime = 0, destroyDelayTime = 0;
    std::vector<std::string> animStateNames = {};
};

class EffectManager {
public:
    static Ref<EffectEntity> PlayEffect(std::int64_t kind, SceneObject* owner = nullptr, const EffectPlay& play = {});
    static Ref<EffectEntity> PlayEffect(const CLIENT_EFFECT_INFO::tagTABLE& row, SceneObject* owner = nullptr,
                                        const EffectPlay& play = {});
    // Only ids of effects, or of the category that is named.
    static Ref<EffectEntity> PlayEffect(const ObjID& id, EnumCategory category, SceneObject* owner = nullptr,
                                        const EffectPlay& play = {});
    static std::vector<Ref<EffectEntity>> PlayEffects(std::span<const ObjID> ids, EnumCategory category,
                                                      SceneObject* owner = nullptr, const EffectPlay& play = {});
    static Ref<EffectEntity> PlayEffect(std::string_view assetName, SceneObject* owner, const EffectLook& look = {},
                                        const EffectPlay& play = {});
    static void PlaySounds(const CLIENT_EFFECT_INFO::tagTABLE& row, const EffectEntity& effect);  // all
    static void StopPlayingEffects();                                                             // whoever plays them
    static bool Holds(const SceneObject& object);  // all effects without an owner hang below it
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
