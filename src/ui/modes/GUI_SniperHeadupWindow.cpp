/*
 * Keeps one icon per target kind and, in each loop, moves it to where the target appears on the
 * screen. A position goes from the world through the view camera to screen coordinates, and from
 * there through the workspace camera into the window. Icons are made when their kind first turns
 * up, then hidden and reused until the window closes. The icon remembers what it last drew, so its
 * pictures are not set again in each loop.
 */
#include "ui/modes/GUI_SniperHeadupWindow.h"

#include <algorithm>

#include "data/shown/LocalizedSprite.h"
#include "data/tables/COMMON_SNIPERMODE.h"
#include "engine/Camera.h"
#include "engine/Named.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/guild/MyGuild.h"
#include "ui/controls/Controls.h"
#include "ui/controls/UIEffect.h"
#include "ui/system/GUIScene.h"
#include "ui/system/GUIWorkspace.h"
#include "world/camera/GameCameraController.h"

namespace game {

// The target of a guild member has the member's portrait, all others the icon of their level.
void SniperHeadUpIcon::Show(const SniperViewManager::Mark& mark) {
    const auto member = MyGuild::GuildMemberContainer().GetData(static_cast<std::uint64_t>(mark.userID));
    // The portrait is part of the key, so a user who becomes a guild member, leaves, or changes
    // portrait is drawn again although the user id is the same.
    const Drawn drawn{mark.userID, member ? std::optional(member->ImageID) : std::nullopt};
    // Stores the new key and compares the old one in a single step. The kind isn't compared,
    // because an icon serves the same kind for its whole life.
    if (std::exchange(m_drawn, drawn) == drawn) return;
    if (member) return Util::SetPortraitRound(m_Sprite_Icon, m_CustomIcon, member->ImageID);
    // The icon may have shown a member's portrait before, which would otherwise stay beside the
    // level icon.
    m_CustomIcon->Deactivate();
    const auto& table = COMMON_SNIPERMODE::Instance();
    const auto* const level = table.GetDEFAULT(table.ConvertToMonsterLv(mark.kind));
    if (level) Util::SpriteTo(m_Sprite_Icon, level->SpriteIcon);
}

SniperHeadUpIcon* GUI_SniperHeadupWindow::Icon(std::int64_t kind) const {
    const auto icon = m_icons.find(kind);
    // Hidden icons stay in the map, so finding one doesn't mean that the player can see it.
    return icon != m_icons.end() && icon->second->active() ? icon->second.get() : nullptr;
}
SniperHeadUpIcon& GUI_SniperHeadupWindow::Make(std::int64_t kind) {
    SceneObject* made = Util::CreateGUISlot("GUI_SniperHeadupIcon");
    if (!made) made = new SceneObject("GUI_SniperHeadupIcon");
    made->setParent(&object());
    SniperHeadUpIcon& icon = made->getOrAdd<SniperHeadUpIcon>();
    // The kind is captured by value, since the parameter is gone when the click comes.
    icon.m_btn_Click->onClick.add({icon, [kind] { SniperViewManager::OnClickHeadUpIcon(kind); }});
    m_icons[kind] = icon;
    return icon;
}

void GUI_SniperHeadupWindow::OnLoop() {
    constexpr float kAbove = 10;
    const auto marks = SniperViewManager::Marks();
    const Camera* const view = GameCameraController::GetCurrentCamera();
    const Camera* const screen = GuiScene()->Workspace()->m_mainCamera;
    // Hides icons whose target has no mark now. Without a view camera there is nothing to project
    // from, so they are all hidden.
    for (const auto& [kind, icon] : m_icons) {
        if (!view || std::ranges::find(marks, kind, &SniperViewManager::Mark::kind) == marks.end()) {
            icon->object().setActive(false);
        }
    }
    if (!view || !screen) return;
    for (const SniperViewManager::Mark& mark : marks) {
        const auto known = m_icons.find(mark.kind);
        SniperHeadUpIcon& icon = known == m_icons.end() ? Make(mark.kind) : *known->second;
        const Vec3 place = view->worldToScreen(mark.place + Vec3{0, kAbove, 0});
        // A negative depth means the target is behind the camera, where its screen position would
        // mislead.
        icon.object().setActive(place.z >= 0);
        icon.object().setPosition(screen->screenToWorld({place.x, place.y, 0}));
        icon.Show(mark);
    }
}
void GUI_SniperHeadupWindow::OnClosed(bool) {
    // The map is emptied before the objects are destroyed, so no entry is left that refers to one
    // of them. The next loop after reopening makes new icons.
    for (const auto& [kind, icon] : std::exchange(m_icons, {})) destroy(icon->object());
}

static const Named<GUI_SniperHeadupWindow> s_named;

}  // namespace game
