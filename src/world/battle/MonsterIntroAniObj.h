// Plays a short film of a huge monster before the fight. The scenes of such battles contain it, with a camera clip for
// each of their monsters.
#pragma once
#include <string>
#include <vector>

#include "engine/Animator.h"
#include "engine/Bound.h"

namespace game {
using namespace engine;

class BattleObject;

class MonsterIntroAniObj final : public Component {
public:
    static constexpr std::string_view STR_TAG_NAME = "MonsterIntroAni";
    static constexpr double LIMIT_TIME = 20;  // seconds

    Link<SceneObject> goTargetPivot{"goTargetPivot"};  // where the monster stands during the film
    Link<SceneObject> goCameraPivot{"goCameraPivot"};  // active only during the film
    Link<Animator> aniCamera{"aniCamera"};
    Setting<std::vector<std::string>> matchAssetAnimation{"matchAssetAnimation"};  // "model:clip"

    static MonsterIntroAniObj* FindHugeMonsterIntroAniObj();  // null in most scenes
    Routine PlayCameraAni(Ref<BattleObject> target);
    void Skip() { m_isSkipped = true; }

private:
    bool m_isSkipped = false;
};

}  // namespace game
