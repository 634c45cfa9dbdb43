#include <algorithm>
#include <cctype>

#include "core/Enums.h"
#include "core/text/Format.h"
#include "data/shown/CategoryNames.h"
#include "data/shown/ContentLook.h"
#include "data/tables/COMMON_MACHINEGUNMODE.h"
#include "data/tables/COMMON_SNIPERMODE.h"
#include "engine/Camera.h"
#include "engine/Touch.h"
#include "engine/Tween.h"
#include "model/User.h"
#include "model/buffs/BuffContents.h"
#include "model/heroes/HeroContainer.h"
#include "model/missions/SniperModeContainer.h"
#include "terminal/windows/Reading.h"
#include "terminal/words/Said.h"
#include "ui/modes/GUI_MachineGun.h"
#include "ui/modes/GUI_NanoInfoPopup.h"
#include "ui/modes/GUI_NoticeGuid.h"
#include "ui/modes/GUI_Sniper.h"
#include "ui/modes/GUI_SniperHeadupWindow.h"
#include "ui/system/GUIScene.h"
#include "world/camera/GameCameraController.h"
#include "world/modes/CameraComponent_MachineGunView.h"
#include "world/modes/MachineGunViewManager.h"
#include "world/modes/SniperViewManager.h"

namespace game {

// Its buttons tell by their pictures what they would do.
static void NameScope(SeenPart& part) {
    const auto* const guide = GUIScene::Instance()->GetDisplay<GUI_NoticeGuid>();
    if (guide && guide->IsOpened()) part.texts.insert(part.texts.begin(), TextOf(*guide->m_contentText));
    for (Thing& thing : part.things) {
        if (thing.ownName == "_btn_ZoomIn" && SniperViewManager::IsZoomIn()) thing.name = Said("Zoom out");
        if (thing.ownName == "_btn_VisionMode") thing.name += Mark(SniperViewManager::IsVisionMode ? "on" : "off");
    }
    if (SniperViewManager::IsZoomIn())  // counted again once he has zoomed out
        std::erase_if(part.texts, [](const std::string& text) { return text.starts_with(Said("Experience:")); });
    std::erase(part.texts, "EXP + 0");  // a hit that has killed nobody
}

// A portrait tells who helps him there.
static void NameHelper(std::int64_t hero, SeenPart& part) {
    const std::string leads = *Format(Said("leads {0}"), ""), grade = *Format(Said("grade {0}"), "");
    const std::string name = Util::GetNameFrom(EnumCategory::Hero, static_cast<std::uint64_t>(hero));
    std::erase(part.texts, name);  // from his card
    const auto own = User::HeroContainer().FindHeroByKind(hero);
    for (std::string& text : part.texts) {  // the machine gun's window has the stars of somebody else
        if (own && text.starts_with(grade)) text = grade + std::to_string(own->GradeLevel);
    }
    const auto isAboutHim = [&](const std::string& text) { return text.starts_with(leads) || text.starts_with(grade); };
    const auto first = std::ranges::find_if(part.texts, isAboutHim);
    if (first != part.texts.end()) first->insert(0, *Format(Said("{0} helps you:"), name) + " ");
}

// Along a weapon he aims at the marks, and where no window is he fires: the sniper once he has zoomed in.
static void AddTargets(SeenPart& part) {
    const CamComponent* const view = GameCameraController::CurCamComponet();
    if (!dynamic_cast<const ScopeCamera*>(view)) return;
    const auto* const marks = GUIScene::Instance()->GetDisplay<GUI_SniperHeadupWindow>();
    for (const auto& mark : SniperViewManager::Marks()) {
        SniperHeadUpIcon* const icon = marks ? marks->Icon(mark.kind) : nullptr;
        if (!icon) continue;
        const std::string name = Said("Target") + " " + std::to_string(mark.kind);
        part.things.push_back(
            {name, name, [it = Ref<SniperHeadUpIcon>(icon)] { return it && tap(*it->m_btn_Click); }, &icon->object()});
    }
    const bool isGun = dynamic_cast<const CameraComponent_MachineGunView*>(view) != nullptr;
    if (!isGun && User::SniperModeContainer().GetAllTargets().empty()) {
        part.texts.push_back(Said("Nobody is there to shoot at. Others come after some minutes."));
        return;
    }
    if (!isGun && !SniperViewManager::IsZoomIn()) return;
    if (isGun && !MachineGunViewManager::IsPlaying())
        return part.texts.push_back(Said("The match is over. You see at once what it has brought."));
    const double time = isGun ? 2 : 0.05;
    part.things.push_back({Said(isGun ? "Shoot for two seconds" : "Shoot"), "Shoot",
                           [time, isGun] {
                               // he would touch what the match has brought, and close it
                               if (isGun && !MachineGunViewManager::IsPlaying()) return false;
                               touchDown(0, screenSize() / 2.0f);
                               delayedCall(time, [] { touchUp(0); });
                               return true;
                           },
                           &view->object()});
}

extern const std::vector<WindowTeller> kModesWindows = {
    Reads<GUI_Sniper>([](const GUI_Sniper&, SeenPart& part) {
        NameScope(part);
        NameHelper(COMMON_SNIPERMODE::BUFF_HERO_KIND, part);
        AddTargets(part);
    }),
    Reads<GUI_MachineGun>([](const GUI_MachineGun&, SeenPart& part) {
        NameHelper(COMMON_MACHINEGUNMODE::MACINEGUN_BUFF_HERO, part);
        AddTargets(part);
    }),
    Reads<GUI_NanoInfoPopup>([](const GUI_NanoInfoPopup&, SeenPart& part) {
        NameHelper(COMMON_MACHINEGUNMODE::MACINEGUN_BUFF_HERO, part);
    })};

}  // namespace game
