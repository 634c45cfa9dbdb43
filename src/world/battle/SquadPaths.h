// Draws the paths and goals of a battle's squads on the ground.
//     SquadPaths::Instance().CreatePathLine(squad, {CLIENT_EFFECT_INFO::FX_BATTLE_PATH_LINE});
//     SquadPaths::Instance().PushPathLine(squad, from, to);
#pragma once
#include "core/ObjID.h"
#include "core/TMonoSingleton.h"
#include "core/containers/HashMap.h"
#include "world/effects/EffectManager.h"
#include "world/effects/LineEffect.h"

namespace game {

class SquadPaths final : public TMonoSingleton<SquadPaths> {
public:
    struct Look {
        std::int64_t effect = 0;
        bool inDestColor = false;
        float lifeTime = 0, fadeTime = 1;  // seconds; lifeTime 0: the line stays until it is removed
    };
    LineEffectEntity* CreatePathLine(const ObjID& squad, const Look& look);  // null: there is no such effect
    bool PushPathLine(const ObjID& squad, Vec3 start, Vec3 end);             // false: too short, or no line
    bool PushPathArc(const ObjID& squad, Vec3 center, float radius, float startAngle, float endAngle, bool clockwise);
    void CreatePathMark(const ObjID& squad, Vec3 position);
    void RemovePathLine(const ObjID& squad);  // the line fades out
    void RemovePathLineMark(const ObjID& squad);

private:
    HashMap<ObjID, Ref<LineEffectEntity>> m_lines;
    HashMap<ObjID, EffectBunch> m_marks;
};

}  // namespace game
