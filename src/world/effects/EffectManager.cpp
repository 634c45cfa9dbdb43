/*
 * Creates effects and sets up their EffectEntity, which from then on runs them. The overloads form
 * a chain: an id gives a kind, a kind gives a table row, and a row gives an EffectLook and a place
 * for the overload that takes an asset name, where the object is created. Sounds belong to the
 * row, so effects played by asset name have none from here. Effects that aren't attached to an
 * owner hang below the shared EffectRoot, even when they follow one.
 */
#include "world/effects/EffectManager.h"

#include "core/QDebug.h"
#include "core/TMonoSingleton.h"
#include "core/content/Defines.h"
#include "core/math/Random.h"
#include "core/scene/TransformExtensionMethods.h"
#include "data/assets/ResourcesEx.h"
#include "data/settings/GamePath.h"
#include "world/effects/EffectSlots.h"
#include "world/effects/SceneEffects.h"
#include "world/sound/SoundManager.h"

namespace game {

class EffectRoot final : public TMonoSingleton<EffectRoot> {};  // parent of all effects without an owner

bool EffectManager::Holds(const SceneObject& object) {
    return EffectRoot::ValidInstance() && &EffectRoot::Instance().object() == &object;
}

// Effects by their row in the table

static SceneObject* SlotOf(SceneObject* owner, std::string_view slot, bool orAtOwner) {
    if (!owner) return nullptr;
    if (orAtOwner) return Util::FindEffectSlot(owner, slot);
    // The first component that knows its slots has the last word. Its null means that the effect
    // plays without an owner, while other objects fall back to themselves in FindEffectSlot.
    for (const Component* const component : owner->components()) {
        if (const auto* const slots = dynamic_cast<const IBattleObjectSlot*>(component)) return slots->FindSlot(slot);
    }
    return Util::FindEffectSlot(owner, slot);
}

Ref<EffectEntity> EffectManager::PlayEffect(const CLIENT_EFFECT_INFO::tagTABLE& row, SceneObject* owner,
                                            const EffectPlay& play) {
    if (row.AssetName.empty()) return {};
    SceneObject* const slot = SlotOf(owner, row.SlotName, play.isHeld || play.orAtOwner);
    EffectPlay placed = play;
    // An effect that neither follows nor hangs at the slot only needs the slot's pose at this
    // moment, which replaces the caller's position and rotation. Held effects get no random shift.
    if (slot && !row.Follow && !row.Attach) {
        const UMath3d::Pose place =
            Util::GetEffectSlotTransformInfo(*slot, row.SlotName, play.isHeld ? 0 : row.SlotRange);
        placed.position = place.position;
        placed.rotation = place.rotation;
    }
    EffectLook look{
        .scale = Vec3(row.Scale),
        .ignoreParentScale = row.IgnoreParentScale,
        .attach = row.Attach,
        .follow = row.Follow,
        .ignoreParentRot = row.IgnoreParentRot,
    };
    // A held effect keeps lifeTime 0 and no state names. It can still end by itself when its
    // particles stop emitting, but if it has an animator it waits for its holder.
    if (!play.isHeld) {
        look.lifeTime = row.LifeTime;
        look.destroyDelayTime = row.DestoryDelayTime;
        look.animStateNames = {row.AnimStateNames.begin(), row.AnimStateNames.end()};
    }
    const Ref<EffectEntity> effect = PlayEffect(row.AssetName, slot, look, placed);
    if (play.isHeld) {
        if (effect) PlaySounds(row, *effect);
    } else if (!row.SfxKIND.empty()) {  // the sound plays even if the effect can't be shown
        // One sound is drawn at random here, whereas a held effect plays the whole list.
        const auto sound = static_cast<std::int64_t>(row.SfxKIND[RandomBelow(row.SfxKIND.size())]);
        SoundManager::Play_SFX(sound, effect ? &effect->object() : nullptr);
    }
    return effect;
}
Ref<EffectEntity> EffectManager::PlayEffect(std::int64_t kind, SceneObject* owner, const EffectPlay& play) {
    const auto* const row = CLIENT_EFFECT_INFO::Instance().GetTABLE(kind);
    return row ? PlayEffect(*row, owner, play) : Ref<EffectEntity>();
}
Ref<EffectEntity> EffectManager::PlayEffect(const ObjID& id, EnumCategory category, SceneObject* owner,
                                            const EffectPlay& play) {
    const bool fits = id.Category() == EnumCategory::Effect || id.Category() == category;
    return fits && id.KIND() != 0 ? PlayEffect(static_cast<std::int64_t>(id.KIND()), owner, play) : Ref<EffectEntity>();
}
// Ids that can't be played are left out, so the result may be shorter than `ids` and its positions
// don't match theirs.
std::vector<Ref<EffectEntity>> EffectManager::PlayEffects(std::span<const ObjID> ids, EnumCategory category,
                                                          SceneObject* owner, const EffectPlay& play) {
    std::vector<Ref<EffectEntity>> played;
    for (const ObjID& id : ids) {
        if (const auto effect = PlayEffect(id, category, owner, play)) played.push_back(effect);
    }
    return played;
}

// Effects by their asset

static bool IsPlayable(std::string_view name, const SceneObject* owner, const EffectLook& look,
                       const EffectPlay& play) {
    // Refuses looks that contradict themselves: attach and follow are two ways to move with the
    // owner, and ignoreParentRot and fixedRotation both decide the fixed rotation. Attach without
    // an owner is allowed and ends up below EffectRoot.
    if (look.attach && look.follow) {
        QDebug::LogError("Both attach and follow are true");
    } else if (look.follow && !owner) {
        QDebug::LogError("{0}'s parent is null. follow: true", name);
    } else if (look.attach && look.ignoreParentScale) {
        QDebug::LogError("{0}. attach: true, ignoreParentScale: true", name);
    } else if (look.ignoreParentRot && play.fixedRotation) {
        QDebug::LogError("{0}. useOriginalRot: true, fixedRot has some data", name);
    } else {
        return true;
    }
    return false;
}

Ref<EffectEntity> EffectManager::PlayEffect(std::string_view assetName, SceneObject* owner, const EffectLook& look,
                                            const EffectPlay& play) {
    if (assetName.empty() || !IsPlayable(assetName, owner, look, play)) return {};
    const std::string_view group = GamePath::GetPathOrAssetBundleName(GamePath::eAssetType::EFFECT, assetName);
    SceneObject* const object = ResourcesEx::Create(group, assetName, Defines::PoolGroup::IGNORE);
    if (!object) return {};
    // Read before the rotation is overwritten below, as ignoreParentRot needs the rotation the
    // object was created with.
    const Quat original = object->localRotation;
    const bool attached = look.attach && owner;
    object->setParent(attached ? owner : &EffectRoot::Instance().object());
    object->localPosition = play.position;
    object->localRotation = play.rotation;
    object->localScale *= look.scale;
    if (look.follow) {
        // A following effect isn't a child of its owner, so the owner's scale is multiplied in by
        // hand: 2 at an owner of 1.5 becomes 3.
        if (!look.ignoreParentScale && !play.keepsSize) object->localScale *= owner->scale();
        // Places the effect at once instead of at its first lateUpdate. This replaces
        // play.position and play.rotation.
        object->setPosition(owner->position());
        object->setRotation(owner->rotation());
    } else if (attached && play.keepsSize) {
        // A child inherits the owner's scale, so dividing by it cancels that out: 2 / 1.5 below an
        // owner of 1.5 shows as 2.
        object->localScale /= owner->scale();
    }
    auto& effect = object->add<EffectEntity>();
    // EffectEntity::start reads LifeTime and TargetToFollow, so they have to be set before it
    // runs.
    effect.LifeTime = look.lifeTime;
    effect.DestroyDelayTime = look.destroyDelayTime;
    effect.AnimStateNames = look.animStateNames;
    effect.TargetToFollow = look.follow ? owner : nullptr;
    effect.FixedRotation = look.ignoreParentRot ? original : play.fixedRotation;
    effect.OnFinished = play.onFinished;
    if (effect.FixedRotation) object->setRotation(*effect.FixedRotation);
    // The scale is taken as a diameter: a z of 6 gives a radius of 3.
    if (auto* const mask = GetComponentRecursive<SkillAreaMaskController>(*object)) mask->radius = look.scale.z * 0.5f;
    return effect;
}

void EffectManager::PlaySounds(const CLIENT_EFFECT_INFO::tagTABLE& row, const EffectEntity& effect) {
    for (const auto sound : row.SfxKIND) SoundManager::Play_SFX(static_cast<std::int64_t>(sound), &effect.object());
}
void EffectManager::StopPlayingEffects() {
    // Collected first, because Stop destroys objects and would disturb the walk through them.
    // Stopping one effect can also take others below it along, hence the check of each Ref.
    std::vector<Ref<EffectEntity>> playing;
    for (const SceneObject* const root : rootObjects()) {
        for (EffectEntity* const effect : root->getAll<EffectEntity>(true)) playing.emplace_back(effect);
    }
    for (const auto& effect : playing) {
        if (effect) effect->Stop();
    }
}

}  // namespace game
