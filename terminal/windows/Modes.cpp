/*
 * Adds words to the drafts of the sniper's and the machine gun's windows where those windows rely
 * on pictures, and offers aiming and shooting as things to pick. The list at the end ties each
 * window type to one function, which reads the window and changes the PartDraft in place. The
 * functions for the two weapons first correct names and texts and then call AddTargets, which
 * learns from the current camera which weapon is in view. What AddTargets adds runs later, so
 * those actions test the icon or the match again when they are used.
 */
#include <algorithm>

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
#include "model/heroes/HeroContainer.h"
#include "model/missions/SniperModeContainer.h"
#include "terminal/Draft.h"
#include "terminal/Screen.h"
#include "terminal/Texts.h"
#include "terminal/windows/Tellers.h"
#include "terminal/words/Said.h"
#include "ui/modes/GUI_MachineGun.h"
#include "ui/modes/GUI_NanoInfoPopup.h"
#include "ui/modes/GUI_NanoKilledPopup.h"
#include "ui/modes/GUI_NoticeGuid.h"
#include "ui/modes/GUI_Sniper.h"
#include "ui/modes/GUI_SniperHeadupWindow.h"
#include "ui/modes/GUI_SniperLvGradePopup.h"
#include "ui/system/GUIScene.h"
#include "world/camera/CamComponent.h"
#include "world/camera/GameCameraController.h"
#include "world/modes/CameraComponent_MachineGunView.h"
#include "world/modes/MachineGunViewManager.h"
#include "world/modes/ScopeCamera.h"
#include "world/modes/SniperViewManager.h"

namespace game {

// Only pictures show what the scope's buttons would do.
static void NameScope(const GUI_Sniper& sniper, PartDraft& part) {
    const auto* const guide = GUIScene::Instance()->GetDisplay<GUI_NoticeGuid>();
    if (guide && guide->IsOpened()) part.TellFirst(TextOf(*guide->m_contentText));
    Thing *const zoom = part.Of(*sniper._btn_ZoomIn), *const vision = part.Of(*sniper._btn_VisionMode);
    if (zoom && SniperViewManager::IsZoomIn()) zoom->name = Said("Zoom out");
    if (vision) vision->name += Mark(SniperViewManager::IsVisionMode ? "on" : "off");
    if (SniperViewManager::IsZoomIn()) part.Hide(*sniper._lbl_Exp);  // out of date until the player zooms out
    // Only the exact text counts: "EXP + 10" is another text and stays.
    if (sniper._lbl_ExpEffect->text == "EXP + 0") part.Hide(*sniper._lbl_ExpEffect);  // a hit that has killed nobody
}

// Only a portrait shows which hero helps the player there.
static void NameHelper(std::int64_t hero, PartDraft& part) {
    // Filling the patterns with an empty argument leaves just their fixed words, such as "grade ",
    // which then serve as beginnings to search for.
    const std::string leads = *Format(Said("leads {0}"), ""), grade = *Format(Said("grade {0}"), "");
    const std::string name = Util::GetNameFrom(EnumCategory::Hero, static_cast<std::uint64_t>(hero));
    std::erase_if(part.texts, [&](const Draft::Text& text) { return text.words == name; });  // on the hero's card
    const auto own = User::HeroContainer().FindHeroByKind(hero);
    for (Draft::Text& text : part.texts) {  // the machine gun's window shows another hero's stars
        // With a GradeLevel of 3, "grade 1" becomes "grade 3". This has to happen before the
        // hero's name is put in front below, since the text would no longer begin with the word
        // for the grade.
        if (own && text.words.starts_with(grade)) text.words = grade + std::to_string(own->GradeLevel);
    }
    const auto isAboutHim = [&](const Draft::Text& text) {
        return text.words.starts_with(leads) || text.words.starts_with(grade);
    };
    if (!own) return void(std::erase_if(part.texts, isAboutHim));  // only pictures tell that he is missing
    const auto first = std::ranges::find_if(part.texts, isAboutHim);
    // Only the first of these texts gets the name, so that it introduces the ones after it.
    if (first != part.texts.end()) first->words.insert(0, *Format(Said("{0} helps you:"), name) + " ");
}

// A touch of a mark aims the weapon, and a touch outside of all windows fires. The sniper has to zoom in first.
static void AddTargets(PartDraft& part) {
    const CamComponent* const view = GameCameraController::CurCamComponet();
    // The cast gives null for a missing camera as well as for one of another kind, so outside of
    // both modes nothing is added.
    const auto* const scope = dynamic_cast<const ScopeCamera*>(view);
    if (!scope) return;
    const auto* const marks = GUIScene::Instance()->GetDisplay<GUI_SniperHeadupWindow>();
    // Each mark is joined to its icon by its kind. A mark without an icon is skipped, as are all
    // marks while the head-up window is missing.
    for (const auto& mark : SniperViewManager::Marks()) {
        SniperHeadUpIcon* const icon = marks ? marks->Icon(mark.kind) : nullptr;
        if (!icon) continue;
        const std::string name = Said("Target") + " " + std::to_string(mark.kind);
        part.things.push_back(
            {name, name, [it = Ref<SniperHeadUpIcon>(icon)] { return it && tap(*it->m_btn_Click); }, &icon->object()});
    }
    // The machine gun's view has passed the cast to ScopeCamera, too, so a second cast has to tell
    // the weapons apart.
    const bool isGun = dynamic_cast<const CameraComponent_MachineGunView*>(view) != nullptr;
    if (!isGun && User::SniperModeContainer().GetAllTargets().empty()) {
        part.Tell(Said("Nobody is there to shoot at. Others come later."));
        return;
    }
    if (isGun && !MachineGunViewManager::IsPlaying())
        return part.Tell(Said("The match is over. You see at once what it has brought."));
    if (!scope->IsZoomIn()) return;  // the machine gun is being raised
    // The machine gun fires for as long as the finger stays down, the rifle needs a mere tap. The
    // name below speaks of two seconds and must change along with this number.
    const double time = isGun ? 2 : 0.05;
    const std::string name = isGun ? "Shoot for two seconds" : "Shoot";
    part.things.push_back({Said(name), name,
                           [time, isGun] {
                               // after the match, the touch would close the window with its results
                               if (isGun && !MachineGunViewManager::IsPlaying()) return false;
                               touchDown(0, screenSize() / 2.0f);
                               KeepFingerDown(time);
                               // The same finger 0 that went down is lifted after the given time.
                               // The action has returned true by then, without waiting for it.
                               delayedCall(time, [] { touchUp(0); });
                               return true;
                           },
                           &view->object()});
}

static void TellSniper(const GUI_Sniper& sniper, PartDraft& part) {
    NameScope(sniper, part);
    NameHelper(COMMON_SNIPERMODE::BUFF_HERO_KIND, part);
    AddTargets(part);
}
static void TellGun(const GUI_MachineGun& gun, PartDraft& part) {
    NameHelper(COMMON_MACHINEGUNMODE::MACINEGUN_BUFF_HERO, part);
    if (!MachineGunViewManager::IsPlaying()) part.Hide(*gun._btn_Skill);  // the skill does nothing after the match
    AddTargets(part);
}
static void TellMatch(const GUI_NanoInfoPopup&, PartDraft& part) {
    NameHelper(COMMON_MACHINEGUNMODE::MACINEGUN_BUFF_HERO, part);
}
static void TellOutcome(const GUI_NanoKilledPopup&, PartDraft& part) {
    // Time left over means that the match ended before the clock did. Exactly 0 seconds counts as
    // time run out.
    const bool isInTime = MachineGunViewManager::SecondsLeft() > 0;
    part.TellFirst(Said(isInTime ? "You have hit them all" : "Your time is up"));
}
static void TellGrade(const GUI_SniperLvGradePopup& grades, PartDraft& part) {
    if (grades.m_Sheet_Buff->ItemCount() == 0) part.Tell(Said("At this grade the hero brings nothing for the rifle."));
}

// A const at namespace scope belongs to its file alone by default; extern lets other files link to
// the list.
extern const std::vector<WindowTeller> kModesWindows = {
    Reads<GUI_Sniper>(&TellSniper), Reads<GUI_MachineGun>(&TellGun), Reads<GUI_NanoInfoPopup>(&TellMatch),
    Reads<GUI_NanoKilledPopup>(&TellOutcome), Reads<GUI_SniperLvGradePopup>(&TellGrade)};

}  // namespace game
