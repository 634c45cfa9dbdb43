/*
 * Plays a camera clip of a monster on a prepared stage and puts the scene back afterwards.
 * FindHugeMonsterIntroAniObj finds the component by its tag. PlayCameraAni looks up the unit's
 * clip, moves the monster to the pivot and waits frame by frame until the clip has ended, Skip is
 * called or LIMIT_TIME is over. Two local guards withdraw the skip offer and restore the stage,
 * whichever way the routine is left.
 */
#include "world/battle/MonsterIntroAniObj.h"

#include <algorithm>
#include <optional>

#include "core/Windows.h"
#include "core/jobs/Coming.h"
#include "core/scene/AnimatorExtension.h"
#include "data/loading/QdtManager.h"
#include "data/rows/IQDT.h"
#include "engine/Frame.h"
#include "engine/Named.h"
#include "ui/battles/GUI_BattleNotice.h"
#include "world/battle/BattleObject.h"

namespace game {

static const Named<MonsterIntroAniObj> s_named;

MonsterIntroAniObj* MonsterIntroAniObj::FindHugeMonsterIntroAniObj() {
    const auto found = findTagged(STR_TAG_NAME);
    return found.empty() ? nullptr : found.front()->get<MonsterIntroAniObj>();
}

// The camera's clip for this unit's model; empty if the scene has none.
static std::optional<std::string> ClipOf(const std::vector<std::string>& clips, const ObjID& unit) {
    const auto* const row = QdtManager::GetQDTUnit<IQDTBattleUnit>(unit);
    if (!row) return {};
    for (const std::string& entry : clips) {
        // An entry "dragon:roar" gives the model dragon and the clip roar. Without a colon the
        // whole entry is the model and the clip is empty, which differs from no match: the film
        // still runs, but without a camera clip.
        const auto colon = std::min(entry.find(':'), entry.size());
        if (std::string_view(entry).substr(0, colon) == row->GetAssetName()) {
            return entry.substr(std::min(colon + 1, entry.size()));
        }
    }
    return {};
}

namespace {
// Puts the monster back where it was, however the film ends.
struct OnStage {
    OnStage(SceneObject& monster, SceneObject& center, SceneObject* pivot, SceneObject* camera)
        : monster(monster), center(center), camera(camera), position(monster.position()), rotation(center.rotation()) {
        // The initialisers have already saved the old position and rotation, so moving the monster
        // from here on loses nothing.
        if (pivot) {
            monster.setPosition(pivot->position());
            center.setRotation(pivot->rotation());
        }
        if (camera) camera->setActive(true);
        Windows::HidePlates(MonsterIntroAniObj::STR_TAG_NAME, true, true);
    }
    OnStage(const OnStage&) = delete;
    ~OnStage() {
        if (camera) camera->setActive(false);
        Windows::HidePlates(MonsterIntroAniObj::STR_TAG_NAME, false, true);
        if (monster) monster->setPosition(position);
        if (center) center->setRotation(rotation);
    }
    const Ref<SceneObject> monster, center, camera;
    const Vec3 position;
    const Quat rotation;
};
}  // namespace

namespace {
struct SkipOffer {  // lets the player skip the film while it plays
    explicit SkipOffer(MonsterIntroAniObj& film) : notice(Windows::Open<GUI_BattleNotice>()) {
        if (notice) notice->OfferSkip([film = Ref(film)] { film->Skip(); });
    }
    SkipOffer(const SkipOffer&) = delete;
    ~SkipOffer() {
        if (notice) notice->OfferSkip({});
    }
    const Ref<GUI_BattleNotice> notice;
};
}  // namespace

Routine MonsterIntroAniObj::PlayCameraAni(Ref<BattleObject> target) {
    if (!target) co_return;
    const auto clip = ClipOf(matchAssetAnimation, target->UnitID);
    if (!clip) co_return;
    // Forgets a Skip from an earlier film, which would end this one at once.
    m_isSkipped = false;
    const SkipOffer offer(*this);
    SceneObject& monster = target->object();
    SceneObject* const center = monster.child("Center");
    const OnStage onStage(monster, center ? *center : monster, goTargetPivot, goCameraPivot);
    const Coming<bool> played;
    if (!clip->empty()) AnimatorExtension::Play(aniCamera, *clip, false, played);
    for (double elapsed = 0; elapsed < LIMIT_TIME && !m_isSkipped; elapsed += frame().delta) {
        // Only a result of true ends the film here. After false, or with an empty clip, it runs on
        // to the time limit or a skip.
        if (played.HasCome() && *played) break;
        co_await nextFrame();
    }
    if (aniCamera) AnimatorExtension::StopCallback(aniCamera);
}

}  // namespace game
