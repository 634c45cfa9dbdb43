/*
 * Plays a queue of spoken lines. OnRefreshed fills the queue and ShowNext takes one line off it at
 * a time, while Next first completes a text that is still being typed. Past the last line m_isOver
 * is set, and the window closes unless it belongs to a tutorial. What OnOpened hides under this
 * window's PrefabID is shown again by OnClosed under the same ID, and the portrait window that
 * Show opens is closed there too.
 */
#include "ui/guides/GUI_Talk.h"

#include "core/GameFlow.h"
#include "core/content/Defines.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_NPCNOTICE_DIALOGUE_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "engine/Named.h"
#include "events/ClientEvents.h"
#include "story/cutscenes/TerritoryIntro.h"
#include "ui/guides/GUI_SpineLoader.h"
#include "ui/guides/TalkModel.h"
#include "ui/messages/GUI_TouchGuidMessage.h"
#include "ui/system/GUIScene.h"
#include "world/sound/SoundManager.h"

namespace game {

std::vector<TalkDataPack> GUI_Talk::TalksOf(std::int64_t noticeKind) {
    std::vector<TalkDataPack> talks;
    for (const auto& line : CLIENT_NPCNOTICE_DIALOGUE_INFO::Instance().GetCollectNOTICE(noticeKind)) {
        const auto* const hero = COMMON_HERO_INFO::Instance().GetDEFAULT(line.ShowHeroKIND);
        // A Position of 2 or more puts the talker on the right, 0 or 1 on the left. A kind without
        // a hero row still gives a line, but with an empty name.
        talks.push_back({.ShowHeroKIND = line.ShowHeroKIND,
                         .TalkerName = hero ? Util::Text(hero->GetName()) : "",
                         .Text = Util::Text(line.TextKey),
                         .isRight = line.Position > 1,
                         .SoundKind = line.SoundKind,
                         .ShaderKind = line.ShaderKind,
                         .AssetName = std::string(line.SpineName)});
    }
    return talks;
}
GUI_Talk* GUI_Talk::OpenNotice(std::int64_t noticeKind) {
    std::vector<TalkDataPack> talks = TalksOf(noticeKind);
    return talks.empty() ? nullptr : Open<GUI_Talk>({.talks = std::move(talks)});
}
bool GUI_Talk::IS_OPEN() {
    return GUIScene::Instance() && GUIScene::Instance()->IsDisplayOpened<GUI_Talk>();
}

void GUI_Talk::OnBuilt() {
    BindControlEvent(m_Button_Next_Speech, &GUI_Talk::OnClickNext);
}
void GUI_Talk::OnOpened(const Param&) {
    SoundManager::Play_SFX(Defines::SFX_UI_CHAPTER_TALK);
    // Remembered because the cutscene may have ended by the time the window closes; OnClosed must
    // bring back the main menu only if it was hidden here.
    m_hidesMenu = !GameFlow::IsInCutscene() && !TerritoryCutSceneJob::IsPlaying();
    if (m_hidesMenu) GuiScene()->HideMainMenuGroup(PrefabID());
    if (GameFlow::IsAt(StageType::StageTerritory)) GuiScene()->HideHUDGroup(PrefabID());
}
void GUI_Talk::OnRefreshed(const Param& param, bool) {
    const PARAM* const given = param.As<PARAM>();
    if (!given) return;
    m_talks = {given->talks.begin(), given->talks.end()};
    m_uiType = given->uiType;
    // Must be cleared for the new lines, since a tutorial waits on IsOver.
    m_isOver = false;
    ShowNext();
    GUI_TouchGuidMessage::HideMessage();
    for (TalkControllerPack& pack : noticePacks) pack.GoNextSprite->setActive(m_uiType != UI_TYPE::FORCE);
}
void GUI_Talk::OnClosed(bool) {
    if (std::exchange(m_hidesMenu, false)) GuiScene()->ShowMainMenuGroup(PrefabID());
    GuiScene()->ShowHUDGroup(PrefabID());
    GUI_TouchGuidMessage::ShowMessage();
    GuiScene()->CloseDisplay<GUI_SpineLoader>();
}

// With nothing left, the voice stops. A TUTORIAL window stays open so that its owner can see
// IsOver and decide when to close it.
void GUI_Talk::ShowNext() {
    if (m_talks.empty()) {
        m_isOver = true;
        SoundManager::Stop_CV(EnumHeroVoice::Scenario);
        if (m_uiType != UI_TYPE::TUTORIAL) Close();
        return;
    }
    // Moved out before the pop, which destroys the front element.
    const TalkDataPack talk = std::move(m_talks.front());
    m_talks.pop_front();
    Show(talk);
}
void GUI_Talk::Show(const TalkDataPack& talk) {
    TalkRoot->setActive(true);
    for (std::size_t side = 0; side < noticePacks.size(); ++side) {
        noticePacks.objectAt(side).setActive(side == (talk.isRight ? 1 : 0));
    }
    // Pack 0 is the left side and pack 1 the right, in the same order as the objects switched
    // above.
    const TalkControllerPack& pack = noticePacks[talk.isRight ? 1 : 0];
    pack.lbl_Name->text = talk.TalkerName;
    pack.lbl_Talk->text = talk.Text;
    pack.writer->ResetForSetNewText();
    pack.writer->update();
    if (talk.SoundKind != 0) SoundManager::Play_ScenarioCV(talk.SoundKind);
    ShowTalkModel(*this, talk);
    // A talker without a flat portrait, either a model or an unknown hero, must close the loader,
    // or the portrait of the line before would stay on the screen.
    if (!talk.isModel && COMMON_HERO_INFO::Instance().GetDEFAULT(talk.ShowHeroKIND)) {
        GUI_SpineLoader::PARAM portrait;
        portrait.targetDisplay = this;
        portrait.heroKind = talk.ShowHeroKIND;
        portrait.spineName = talk.AssetName;
        portrait.leftRight = !talk.isRight;
        portrait.shaderKindFromQDT = talk.ShaderKind;
        Open<GUI_SpineLoader>(portrait);
    } else {
        GuiScene()->CloseDisplay<GUI_SpineLoader>();
    }
}

void GUI_Talk::OnClickNext() {
    if (m_uiType != UI_TYPE::FORCE) Next();
}
// Escape calls Next directly, so the FORCE check in OnClickNext doesn't apply to it. Other keys
// are reported as not handled.
bool GUI_Talk::OnKeyDown(Key key) {
    if (key == Key::Escape) Next();
    return key == Key::Escape;
}
void GUI_Talk::Next() {
    for (TalkControllerPack& pack : noticePacks) {
        // The pack on the hidden side is skipped by the first test; a writer that is still typing
        // there would otherwise use up the touch.
        if (pack.writer->active() && pack.writer->IsActive()) return pack.writer->Finish();
    }
    ShowNext();
}

static const Named<GUI_Talk> s_named;

struct GUI_TalkBG final : WindowDisplay {};  // a picture behind those who speak
static const Named<GUI_TalkBG> s_background;

}  // namespace game
