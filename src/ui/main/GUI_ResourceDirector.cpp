/*
 * Sends icons flying from the place of a gain to the widget that counts it, and holds the amount
 * back from a counter until the last icon lands. FlyToCounter looks up the counter and holds the
 * amount, Start places the path, and FlyAll launches one FlyOne per icon. They share m_flying, and
 * the landing that brings it to zero closes the window.
 */
#include "ui/main/GUI_ResourceDirector.h"

#include "data/shown/LocalizedSprite.h"
#include "data/tables/CLIENT_SOUND_INFO.h"
#include "engine/Camera.h"
#include "engine/Frame.h"
#include "engine/Named.h"
#include "ui/system/GUIScene.h"
#include "ui/system/GUIWorkspace.h"
#include "world/Gains.h"
#include "world/camera/GameCameraController.h"
#include "world/sound/SoundManager.h"

namespace game {

void GUI_ResourceDirector::ReserveResourceDirector(const ObjID& gain, const SceneObject* from) {
    FlyToCounter(gain, from ? from->position() : Vec3(0), false);
}
void Gains::FlyToCounter(const ObjID& gain, Vec3 place, bool grows) {
    GUI_ResourceDirector::FlyToCounter(gain, GUIWorkspace::PlaceOf(place), grows);
}

void GUI_ResourceDirector::FlyToCounter(const ObjID& gain, Vec3 from, bool grows) {
    auto* const bar = ResourcePointTopMenuBar::GetActiveResourceTopMenuBar();
    if (!bar) return;
    const auto type = ResourcePointTopMenuBar::PointTypeOf(gain);
    const Sprite* const icon = bar->GetAmountIcon(type);
    // The landed callback shares ownership of this, so the amount stays held back while a flight
    // still has its copy. After an early return nobody owns it and the hold ends at once.
    const auto held = std::make_shared<HeldBack>(type, gain.Value1());
    if (!icon || held->Amount() < 1) return;
    if (auto* const window = Open<GUI_ResourceDirector>()) {
        window->Start(from, *icon, grows, {.content = gain, .landed = [held] { held->Land(); }});
    }
}
void GUI_ResourceDirector::Fly(const SceneObject& from, const Widget& to, Flight flight) {
    if (auto* const window = Open<GUI_ResourceDirector>()) window->Start(from.position(), to, false, flight);
}

void GUI_ResourceDirector::Start(Vec3 from, const Widget& to, bool grows, const Flight& flight) {
    const FlyingIcon::Path path{.from = Root_Resource->toLocal({from.x, from.y, 0}),
                                .to = Root_Resource->toLocal(to.object().position()),
                                .endSize = flight.shrinks ? Vec2(0) : Vec2(to.width, to.height),
                                .grows = grows};
    // Counts all icons before the first one starts, so that an early landing can't reach zero
    // while others still wait. Two overlapping flights of 3 icons make 6, and the window stays
    // open until the sixth lands.
    m_flying += flight.icons;
    run(FlyAll(path, flight));
}
// Takes its arguments by value because it goes on after Start has returned. The sprite and sound
// names are mere views, so their text must outlive the flight.
Routine GUI_ResourceDirector::FlyAll(FlyingIcon::Path path, Flight flight) {
    for (int i = 1; i <= flight.icons; ++i) {
        run(FlyOne(path, flight, i == flight.icons));
        co_await seconds(0.1);
    }
}
Routine GUI_ResourceDirector::FlyOne(FlyingIcon::Path path, Flight flight, bool isLast) {
    const ObjID content = flight.content;
    FlyingIcon& icon = FlyingIcon::Make(*Root_Resource, content);
    Util::SpriteTo(icon.sprite, flight.sprite);
    co_await icon.Fly(path);
    const bool isBasic = content.Category() == EnumCategory::Resource && content.KIND() >= 1 && content.KIND() <= 4;
    if (!flight.sfxID.empty()) {
        SoundManager::Play_SFX(flight.sfxID);
    } else if (isBasic || content.Category() == EnumCategory::Gem) {
        SoundManager::Play_SFX(CLIENT_SOUND_INFO::ACQUIRE_RESOURCE_DIRECTION);
    }
    if (isLast && flight.landed) flight.landed();
    if (--m_flying == 0) Close();
}

// Closing also ends the flights, which releases the amounts that they hold back.
void GUI_ResourceDirector::OnClosed(bool) {
    m_flying = 0;
    // Walks through a copy of the list, because destroying an icon can change the children.
    for (SceneObject* const icon : std::vector(Root_Resource->children())) destroy(*icon);
}

static const Named<GUI_ResourceDirector> s_named;

}  // namespace game
