/*
 * Shows a cutscene's talk, narration, title and location texts, one at a time. Each Set method
 * calls ResetRoots first, which ends the previous display, and then reveals its own part. Talk,
 * narration and location go on in a routine kept in m_showing, so that the next call can stop it.
 */
#include "ui/guides/GUI_StoryCutScene.h"

#include "core/GameFlow.h"
#include "core/scene/AnimatorExtension.h"
#include "core/scene/Frozen.h"
#include "data/shown/LocalizedText.h"
#include "engine/Named.h"
#include "ui/guides/GUI_Talk.h"
#include "ui/system/Closed.h"
#include "ui/system/GUIScene.h"

namespace game {

void GUI_StoryCutScene::OnBuilt() {
    BindControlEvent(Button_Close, &GUI_StoryCutScene::GoBack);
}
void GUI_StoryCutScene::OnOpened(const Param&) {
    SetFadeSprite(0);
    ResetRoots();
}
void GUI_StoryCutScene::OnClosed(bool) {
    ResetRoots();
    SetFadeSprite(0);
}
bool GUI_StoryCutScene::OnKeyDown(Key key) {
    if (key == Key::Escape) GoBack();
    // Only Escape is reported as handled.
    return key == Key::Escape;
}
void GUI_StoryCutScene::GoBack() {
    GameFlow::StopCutscene();
    Close();
}

void GUI_StoryCutScene::ResetRoots() {
    // The routine is stopped before anything is hidden, so that an unfinished narration or
    // location can't carry on into the next display.
    m_showing.stop();
    m_typing_Naration->Clear();
    GuiScene()->CloseDisplay<GUI_Talk>();
    for (SceneObject* const root : {m_TitleRoot.get(), m_NarrationRoot.get(), m_LocationRoot.get()}) {
        root->setActive(false);
    }
}

// Blanks the texts only; visible roots stay visible and a running routine isn't stopped.
void GUI_StoryCutScene::ClearText() {
    m_typing_Naration->Clear();
    for (Label* const label : {m_Label_Title.get(), m_Label_SubTitle.get(), m_Label_LocationText.get()})
        label->text = {};
}

void GUI_StoryCutScene::SetTalkText(std::string_view talker, std::string_view textKey, Cutscene* still) {
    ResetRoots();
    const TalkDataPack talk{.TalkerName = std::string(talker), .Text = Util::Text(textKey)};
    m_showing = run(Listen(Open<GUI_Talk>({.talks = {talk}}), still));
}
Routine GUI_StoryCutScene::Listen(Ref<GUI_Talk> talk, Cutscene* still) {
    // This local works by its lifetime: it exists while the routine waits and is destroyed once
    // the talk window has closed.
    const Frozen picture(still);
    co_await Closed(talk);
}

void GUI_StoryCutScene::SetNarration(std::string_view textKey, Cutscene* still, std::optional<Vec3> place) {
    ResetRoots();
    m_NarrationRoot->setActive(true);
    // Without a place the narration stays where an earlier call put it.
    if (place) m_typing_Naration->object().localPosition = *place;
    m_showing = run(Narrate(Util::Text(textKey), still));
}
// The text is taken by value because the routine outlives the call that starts it, and a reference
// to the temporary string would dangle.
Routine GUI_StoryCutScene::Narrate(std::string text, Cutscene* still) {
    const Frozen picture(still);
    co_await m_typing_Naration->Type(std::move(text));
}

// Takes finished texts, not text keys. No routine runs here, so the title stays until the next
// reset.
void GUI_StoryCutScene::SetTitle(std::string_view title, std::string_view subTitle) {
    ResetRoots();
    m_TitleRoot->setActive(true);
    m_Label_Title->text = title;
    m_Label_SubTitle->text = subTitle;
}

void GUI_StoryCutScene::SetLocation(std::string_view text, Vec3 place, Pivot anchor) {
    ResetRoots();
    m_Label_LocationText->text = text;
    // The place is relative to the anchor's root, so the parent is set before the position.
    m_LocationRoot->setParent(&GetAnchorRoot(anchor));
    m_LocationRoot->setActive(true);
    m_LocationRoot->localPosition = place;
    m_showing = run(ShowLocation());
}
Routine GUI_StoryCutScene::ShowLocation() {
    co_await Play(m_Animator_Location, "fx_ui_story_locationtext");
    // Reached only when the animation has played to its end; if the routine is stopped earlier,
    // ResetRoots hides the root instead.
    m_LocationRoot->setActive(false);
}

static const Named<GUI_StoryCutScene> s_named;

}  // namespace game
