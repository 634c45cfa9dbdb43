/*
 * Gives the plates of a globe their servers and turns the globe by drag, by swipe or towards a
 * plate. Drag turns it directly, while Spin and TurnTo only leave a speed or a target that update
 * works off frame by frame. Both ways lead through Turn, which keeps the sum of all turns within
 * limits and then lights the plate nearest to the camera. The plate lit last also answers which
 * server the player is looking at.
 */
#include <algorithm>

#include "core/Enums.h"
#include "core/events/Hear.h"
#include "data/local/LocalData.h"
#include "data/tables/COMMON_TRANS_INFO.h"
#include "engine/Camera.h"
#include "engine/Frame.h"
#include "engine/Named.h"
#include "model/Global.h"
#include "model/player/ServerListManager.h"
#include "world/WorldPlates.h"
#include "world/camera/GameCameraController.h"
#include "world/earth/EarthMap.h"

namespace game {

// Plates

ObjID ServerPlate::OID() const {
    return ObjID(ObjID::MakeContentID(EnumCategory::Puppet, 10), m_nPlateNum.value);
}
void ServerPlate::Show() {
    object().setActive(true);
    if (WorldPlates* const plates = WorldPlates::Instance()) {
        plates->Open(this, Plate::Server{.eServerType = m_eServerType, .nServerID = ServerID});
    }
}
void ServerPlate::Light(bool isLit) {  // the area begins to fade in or out
    area->properties["_FadeTime"] = static_cast<float>(frame().time);
    area->properties["_FadeMode"] = isLit ? 1 : 0;
    // The colour is set only when lighting up, so a plate fades out in the colour it had.
    if (!isLit) return;
    const bool isWar = m_eServerType == EnumGameServerType::WorldWar;
    area->properties["_Color"] = isWar ? Vec4(0x8C, 0, 3, 255) / 255.0f : Vec4(0, 0x40, 0xA6, 255) / 255.0f;
}

// A globe

void EarthObj::awake() {
    // Covers a globe that is shown before the server list has arrived, when Show skips the plates.
    Hear(this, &EarthObj::ShowServers, {DATA_BASE_INFO_SERVERLIST::ID});
}
void EarthObj::Show(bool shown) {
    object().setActive(shown);
    m_speed = {0, 0};
    m_target = nullptr;
    m_selected.Hide();
    if (m_lit) m_lit->Light(false);
    // With no lit plate remembered, the next LightNearest sees a change and lights the nearest
    // plate afresh.
    m_lit = m_looked = nullptr;
    HideServers();
    if (shown && Global::ServerListManager().Count() > 0) ShowServers();
}
void EarthObj::HideServers() {
    for (ServerPlate* const plate : Plates()) plate->CloseHUDs();
}
void EarthObj::ShowServers() {
    const auto normal = Global::ServerListManager().GetNormalServer_ByGroupIndex();
    const auto war = Global::ServerListManager().GetWarServer_ByGroupIndex();
    // Counts normal servers only. With 3 of them and 5 normal plates, the last two plates get 0.
    // World war plates all take the first war server and don't use up an entry.
    std::size_t next = 0;
    std::vector<ServerPlate*> used;
    for (ServerPlate* const plate : Plates()) {
        if (plate->m_eServerType == EnumGameServerType::WorldWar) {
            plate->ServerID = war.empty() ? 0 : war.front();
        } else if (plate->m_eServerType == EnumGameServerType::Normal) {
            plate->ServerID = next < normal.size() ? normal[next++] : 0;
            // Only normal plates with a server are candidates for the first look; LookAtMyServer
            // searches all plates.
            if (plate->ServerID != 0) used.push_back(plate);
        }
        plate->Show();
    }
    LookAt(used);
}
void EarthObj::LookAtMyServer() {
    LookAt(Plates());
}
void EarthObj::LookAt(const std::vector<ServerPlate*>& plates) {  // at the player's own server, else at the first
    if (plates.empty()) return;
    const auto mine =
        std::ranges::find(plates, static_cast<std::uint64_t>(LocalData::ServerID), &ServerPlate::ServerID);
    TurnTo((mine == plates.end() ? plates.front() : *mine)->object());
}

void EarthObj::TurnTo(const SceneObject& plate) {
    m_target = plate;
}
void EarthObj::Drag(Vec2 degrees) {
    // The player's hand wins: a drag cancels both the turn towards a plate and any spin left over.
    m_target = nullptr;
    m_speed = {0, 0};
    m_dragged = degrees;
    Turn(degrees);
}
void EarthObj::Spin(float speed) {
    // Spin has no direction of its own and borrows the last drag's. A zero drag can't be
    // normalized, so it leaves the speed unchanged.
    if (length(m_dragged) > 0) m_speed = normalize(m_dragged) * speed;
}
void EarthObj::Turn(Vec2 degrees) {
    const float limit = COMMON_TRANS_INFO::LIMITED_ROT_RANGE;
    // Stores the clamped sum and keeps the old one, so that only the part that still fits is
    // turned. If the limit were 60, a turn of 20 from 50 would give a step of 10.
    const Vec2 before = std::exchange(m_turned, glm::clamp(m_turned + degrees, Vec2(-limit), Vec2(limit)));
    const Vec2 step = m_turned - before;
    // The tilt multiplies from the left, about the world's x axis, and the sideways turn from the
    // right, about the globe's own y axis. So up and down stay the same for the viewer however far
    // the globe has turned sideways.
    object().setRotation(angleAxis(step.y, {1, 0, 0}) * object().rotation());
    object().localRotation = object().localRotation * angleAxis(-step.x, {0, 1, 0});
    LightNearest();
}
void EarthObj::update() {
    const Camera* const camera = GameCameraController::GetCurrentCamera();
    const auto delta = static_cast<float>(frame().delta);
    if (m_target && camera) {  // slows down as the plate nears the middle
        constexpr float kPixelsToDegrees = 0.25f, kThere = 4;
        // The way in pixels from the plate to the globe's middle sets the speed: 100 pixels give
        // 25 degrees per second, 20 give 5. Closer than 4 pixels counts as there.
        const Vec3 aside = camera->worldToScreen(object().position()) - camera->worldToScreen(m_target->position());
        m_speed = Vec2(aside) * kPixelsToDegrees;
        if (length(Vec2(aside)) < kThere) m_target = nullptr, m_speed = {0, 0};
    } else {
        // A frame of 0.05 seconds leaves 0.8 of the speed. The floor of 0 keeps a frame longer
        // than a quarter second from reversing the spin.
        m_speed *= std::max(1 - 4 * delta, 0.0f);
    }
    if (length(m_speed) > 0.1f) Turn(m_speed * delta);
}

void EarthObj::LightNearest() {
    const Camera* const camera = GameCameraController::GetCurrentCamera();
    if (!camera) return;
    const Vec3 eye = camera->object().position();
    ServerPlate* nearest = nullptr;
    // Starts with the distance to the globe's middle, so only plates closer to the camera than
    // that can win. If none is, nothing is lit.
    float best = length(object().position() - eye);
    for (ServerPlate* const plate : Plates()) {
        const float distance = length(plate->object().position() - eye);
        if (distance >= best) continue;
        best = distance;
        nearest = plate;
    }
    // Without this, each small turn would restart the fade and the effect on the same plate.
    if (nearest == m_lit.get()) return;
    if (m_lit) m_lit->Light(false);
    m_lit = Ref<ServerPlate>(nearest);
    m_selected.Hide();
    // m_looked keeps the former plate here, so GetLookTargetServer still has an answer while no
    // plate is lit.
    if (!nearest) return;
    m_looked = *nearest;
    nearest->Light(true);
    m_selected.Show(COMMON_TRANS_INFO::SELECT_PLATE_EFFECT_KIND, nearest->object());
}
std::uint64_t EarthObj::GetLookTargetServer() const {
    return m_looked ? m_looked->ServerID : 0;
}

static const Named<ServerPlate> s_plate;
static const Named<EarthObj> s_named;

}  // namespace game
