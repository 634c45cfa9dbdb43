// The short film of a huge monster before the fight. Scenes of such battles carry it, with the camera's clips for each
// of their monsters.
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

    Link<SceneObject> goTargetPivot{"goTargetPivot"};  // where the monster stands meanwhile
    Link<SceneObject> goCameraPivot{"goCameraPivot"};  // shown only then
    Link<Animator> aniCamera{"aniCamera"};
    Setting<std::vector<std::string>> matchAssetAnimation{"matchAssetAnimation"};  // "model:clip"

    static MonsterIntroAniObj* FindHugeMonsterIntroAniObj();  // null in most scenes
    Routine PlayCameraAni(Ref<BattleObject> target);
    void Skip() { m_isSkipped = true; }

private:
    bool m_isSkipped = false;
};

}  // namespace game
