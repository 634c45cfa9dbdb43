/*
 * Converts between places on the field and points on a small tilted plane, and moves the view from
 * one to the other. OnEnter keeps the place that the field's view looks at in m_return and shows
 * it on the plane; a choice on the plane overwrites it, and OnExit sends the field's view there.
 * OnEnter therefore has to run before OnExit.
 */
#include "world/field/WorldMap.h"

#include "engine/Frame.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/field/Field.h"
#include "world/WorldPlates.h"
#include "world/camera/CamComponent_Seamless.h"
#include "world/camera/CamComponent_WorldMap.h"
#include "world/camera/GameCameraController.h"

namespace game {

static const Named<WorldMap> s_named;

static constexpr Vec3 kMiddle{512, 0, 512};   // middle of the field
static constexpr float kScale = 1.7f / 1024;  // from the field to the plane
static Quat Tilt() {
    return angleAxis(-45, {1, 0, 0}) * angleAxis(-45, {0, 1, 0});
}
// Scales and turns the offset from the middle before adding the plane's position; TransformToField
// undoes these steps in reverse order. The middle itself lands on the plane's position, and a
// place 512 away from it lands 512 * 1.7 / 1024 = 0.85 away.
Vec3 WorldMap::TransformToFieldMap(Vec3 place) const {
    return rotate(Tilt(), (place - kMiddle) * kScale) + mapCollider->position();
}
Vec3 WorldMap::TransformToField(Vec3 point) const {
    return rotate(inverse(Tilt()), point - mapCollider->position()) / kScale + kMiddle;
}

static void TurnPlates() {
    if (WorldPlates* const plates = WorldPlates::Instance()) plates->RefreshLookup();
}

void WorldMap::start() {
    mapCollider->setRotation(Tilt());
    if (MyCityIcon) MyCityIcon->setParent(&object());  // goes with the map
}
void WorldMap::OnEnter() {
    Field::Instance().TurnOffEyesight();
    // Has to come before the camera changes: further down the same call gives a point on the
    // plane.
    m_return = GameCameraController::GetTargetPos();
    auto& view = GameCameraController::TurnOnCamera<CamComponent_WorldMap>();
    view.onChoose.add({*this, [this](Vec3 point) { m_return = TransformToField(point); }});
    GameCameraController::SetPosition(TransformToFieldMap(m_return), HeightCorrection::NONE);
    TurnPlates();
    viewBox->setPosition(GameCameraController::GetTargetPos());
    const Vec3 base(User::Instance().PosX, 0, User::Instance().PosY);
    if (MyCityIcon) MyCityIcon->setPosition(TransformToFieldMap(base));
}
void WorldMap::OnExit() {
    GameCameraController::TurnOnCamera<CamComponent_Seamless>();
    GameCameraController::SetPosition(m_return);
    TurnPlates();
    Field::Instance().TurnOnEyesight(FieldCell{static_cast<int>(m_return.x), static_cast<int>(m_return.z)});
    destroy(object());
}

}  // namespace game
