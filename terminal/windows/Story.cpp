#include "engine/Touch.h"
#include "terminal/Draft.h"
#include "terminal/Screen.h"
#include "terminal/Texts.h"
#include "terminal/windows/Tellers.h"
#include "terminal/words/Said.h"
#include "terminal/world/World.h"
#include "ui/guides/GUI_TutorialCutscene.h"
#include "ui/system/GUIScene.h"
#include "ui/video/GUI_AnimationClose.h"
#include "ui/video/GUI_VideoBack.h"
#include "ui/video/GUI_VideoClose.h"
#include "ui/video/GUI_VideoFade.h"
#include "ui/video/GUI_VideoTalk.h"
#include "world/territory/BuildingCVTO.h"

namespace game {

// The tutorial covers what it wants touched with a button of its own. The button gets the name of what it covers.
static void NameMarked(const GUI_TutorialCutscene& window, PartDraft& part) {
    const SceneObject* const marked = window.Focused().get();
    if (!marked) return;
    part.Tell(Said("Touch it to go on."));
    const auto* const building = marked->get<BuildingCVTO>();
    std::string name = building ? NameOf(*building) : "";
    for (const Label* const label : marked->getAll<Label>()) {
        if (name.empty()) name = TextOf(*label);
    }
    Thing* const next = part.Of(*window.m_Button_Next_Focus);
    if (next && !name.empty()) next->name = name;
}

// Two seconds after a film has begun, another window with the same button opens above it. They are told as one.
static void JoinEnds(PartDraft& part) {
    const Ref<const GUI_VideoBack> film = GUIScene::Instance()->GetDisplay<GUI_VideoBack>();
    if (!film || !film->IsOpened() || part.things.size() != 1) return;
    part.window = film->OpenStamp();
    part.things[0].object = &film->object();
    part.things[0].touch = [film] {
        const auto* const end = GUIScene::Instance()->GetDisplay<GUI_VideoClose>();
        return end && end->IsOpened() ? tap(*end->Button_Close) : film && tap(*film->Button_Close);
    };
}
static void TellFilm(PartDraft& part) {
    JoinEnds(part);
    const auto* const talk = GUIScene::Instance()->GetDisplay<GUI_VideoTalk>();  // below the window with the button
    if (talk && talk->IsOpened() && talk->m_go_LabelRoot->active()) part.Tell(TextOf(*talk->m_lbl_Text));
}
static void TellFilm(const GUI_VideoBack&, PartDraft& part) {
    TellFilm(part);
}
static void TellFilm(const GUI_VideoClose&, PartDraft& part) {
    TellFilm(part);
}
static void TellFilm(const GUI_VideoFade&, PartDraft& part) {
    JoinEnds(part);
}
static void TellLanding(const GUI_AnimationClose&, PartDraft& part) {
    part.Tell(Said("All of this is yours now."));
}

extern const std::vector<WindowTeller> kStoryWindows = {
    Reads<GUI_TutorialCutscene>(&NameMarked), Reads<GUI_VideoBack>(&TellFilm), Reads<GUI_VideoClose>(&TellFilm),
    Reads<GUI_VideoFade>(&TellFilm), Reads<GUI_AnimationClose>(&TellLanding)};

}  // namespace game
