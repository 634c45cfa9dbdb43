/*
 * Orders draws of heroes and leads through their result. A tap sends a request; the reward arrives
 * as an event, on which the window folds away, plays a cutscene and opens the result window, whose
 * callback unfolds it again. m_playing holds the routine that folds or unfolds, and m_isFolded
 * remembers that the window still has to come back, so that a failed draw or one without a scene
 * can bring it back too.
 */
#include "ui/heroes/GUI_DirectingGachaWindow.h"

#include "core/jobs/Coming.h"
#include "core/jobs/Held.h"
#include "core/scene/AnimatorExtension.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_HELP_POPUP_INFO.h"
#include "data/tables/CLIENT_PACKAGE_INFO.h"
#include "data/tables/COMMON_GACHA_INFO.h"
#include "data/tables/COMMON_TUTORIAL_INFO.h"
#include "engine/Named.h"
#include "events/PlayEvents.h"
#include "events/UIEvents.h"
#include "net/NetGame.h"
#include "net/proto/GS_GACHA.h"
#include "requests/Events.h"
#include "story/cutscenes/CutSceneManager.h"
#include "story/tutorial/TutorialManager.h"
#include "ui/heroes/GUI_GachaResultWindow.h"
#include "ui/items/ListedContent.h"
#include "ui/messages/ToastMessage.h"
#include "ui/shop/GUI_GachaTicketPurchasePopup.h"
#include "ui/system/GUIScene.h"

namespace game {

static std::int64_t KindOf(std::size_t panel) {
    return panel == 0 ? COMMON_GACHA_INFO::CONST_BASIC_GACHA_KIND : COMMON_GACHA_INFO::CONST_PREMIUM_GACHA_KIND;
}

void GUI_DirectingGachaWindow::OnBuilt() {
    using Me = GUI_DirectingGachaWindow;
    Draws(&Me::ShowTickets, {ID::DATA_BASE_INFO_ITEM});
    for (int panel = 0; panel < 2; ++panel) {
        for (int button = 0; button < 2; ++button) {
            const Panel& at = listGachaButton[static_cast<std::size_t>(panel)];
            BindControlEvent(at.listButton[static_cast<std::size_t>(button)].btnGacha, &Me::OnClickGacha, panel,
                             button);
        }
    }
    BindControlEvent(btn_SeeOdds, &OpenLikelihoods);
    ReceiveGameEvent(&Me::OnDrawn);
    ReceiveGameEvent(&Me::OnTicketsBought);
    ReceiveGameEvent(ID::NET_CONNECTION_STATE, &Me::OnConnectionChanged);
    ReceivePacket(&Me::OnAnswer);
}
void GUI_DirectingGachaWindow::OnOpened(const Param&) {
    m_isScenePlaying = false;
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this,
                                  .style = eWindowTitleMenuBarStyle::Gacha,
                                  .HelpPopupKIND = CLIENT_HELP_POPUP_INFO::KIND_GACHA_INFO});
    Unfold();
}
void GUI_DirectingGachaWindow::OnClosed(bool) {
    CutSceneManager::bWillCutscene = false;  // new heroes aren't presented while it is set
}
std::string GUI_DirectingGachaWindow::MainTitle() const {
    return Util::Text("COMMON_UI_RECRUIT_MAIN_TITLE");
}

void GUI_DirectingGachaWindow::ShowTickets() {
    for (std::size_t panel = 0; panel < listGachaButton.size(); ++panel) {
        const auto& buttons = listGachaButton[panel].listButton;
        for (std::size_t i = 0; i < buttons.size(); ++i) buttons[i].Show(Draw::Of(KindOf(panel), i));
    }
}

// While the tutorial explains draws, the player pays for the draw that he touches, but gets the one that the tutorial
// has prepared.
static bool IsInTutorial() {
    const std::int64_t kind = TutorialManager::CurKind();
    const auto* const row = COMMON_TUTORIAL_INFO::Instance().GetTABLE(kind);
    // The tutorial must be playing, be at this kind, have a row and be running its cutscene; if
    // one of these fails, the player gets the draw that he touched.
    return TutorialManager::IsPlaying() && kind == COMMON_TUTORIAL_INFO::CONST_GACHA_FORCE_TUTORIAL_KIND && row &&
           CutSceneManager::IsRunningWithName(row->CutsceneName);
}
void GUI_DirectingGachaWindow::OnClickGacha(int panel, int button) {
    // A draw may still wait that was ordered before the window was closed. The result of another one would hide its
    // own.
    if (!TakesDraws() || NetGame::Instance().Requests().Waits(ePACKET_ID::GS_GACHA_PLAY_REQ)) return;
    const Draw draw = Draw::Of(KindOf(static_cast<std::size_t>(panel)), static_cast<std::size_t>(button));
    // A draw with a price below 1 is ignored before the player could be sent to buy tickets for
    // it.
    if (draw.Price() < 1) return;
    if (!draw.CanPay()) return void(Open<GUI_GachaTicketPurchasePopup>({.gachaKind = draw.kind}));
    // Only the kind is exchanged; the price was checked for the touched draw, and its count is
    // sent.
    const std::int64_t wanted = IsInTutorial() ? COMMON_GACHA_INFO::CONST_TUTORIAL_GACHA_KIND : draw.kind;
    SendHandle::SendGS_GACHA_PLAY_REQ(wanted, true, draw.count);
}

// The result of a draw

void GUI_DirectingGachaWindow::OnDrawn(const DISPATCH_GACHA_REWARD& drawn) {
    const auto* const row = COMMON_GACHA_INFO::Instance().GetTABLE(drawn.GachaKind);
    const auto* const package =
        row ? CLIENT_PACKAGE_INFO::Instance().GetTABLE(static_cast<std::int64_t>(row->PackageID.KIND())) : nullptr;
    // Without an active effect there is no scene whose end would clear the flag, so it is cleared
    // here.
    if (!package || !package->EffectActive) {
        CutSceneManager::bWillCutscene = false;
        return UnfoldUnlessDrawn();
    }
    m_playing.stop();
    m_playing = run(Reveal(drawn, std::string(row->CutsceneName)));
}
Routine GUI_DirectingGachaWindow::Reveal(DISPATCH_GACHA_REWARD drawn, std::string scene) {
    m_isFolded = true;
    m_skips = false;
    {
        // The block ends the hold with the animation. Touches have to get through during the
        // scene, or OnTouched couldn't skip it.
        const Held held{Hold::Touches};
        co_await Play(animGachaWindow, "gui_directinggachawindow_end");
    }
    const Coming<> over;
    const auto begin = [self = Ref(this)] {
        CutSceneManager::ActiveDirectGUILetterBox(false);
        if (self) self->m_isScenePlaying = true;
    };
    // If the window is gone, only its own flag is left alone: the letter box, the cutscene flag
    // and over() are served in any case.
    const auto end = [self = Ref(this), over] {  // also called after the window has gone
        CutSceneManager::ActiveDirectGUILetterBox(true);
        CutSceneManager::bWillCutscene = false;
        if (self) self->m_isScenePlaying = false;
        over();
    };
    const bool isTutorial = drawn.GachaKind == COMMON_GACHA_INFO::CONST_TUTORIAL_GACHA_KIND;
    CutSceneManager::Request_Play_Addtive_CutScene(
        scene, {.onBegin = begin, .onExit = end},
        isTutorial ? CutSceneManager::Cover::None : CutSceneManager::Cover::UntilItIsOver);
    // Waits until the scene has ended, by itself or by a skip. m_skips is read only after this, so
    // the result window learns about the skip.
    co_await over.Come();
    const auto* const result = Open<GUI_GachaResultWindow>({.GachaKIND = drawn.GachaKind,
                                                            .GachaCount = drawn.GachaCount,
                                                            .lstReward = drawn.RewardList,
                                                            .lstLuckyReward = drawn.LuckyRewardList,
                                                            .CloseCallback = {this, &GUI_DirectingGachaWindow::Unfold},
                                                            .bCutsceneSkip = m_skips});
    // If the result doesn't open, its callback never comes. This has to stay the last step, since
    // Unfold stops m_playing, which is this routine.
    if (!result) Unfold();
}
bool GUI_DirectingGachaWindow::OnTouched(SceneObject*, bool pressed) {
    // One press is enough, and m_skips keeps further ones from leaving the scene twice.
    if (pressed && m_isScenePlaying && !m_skips) {
        m_skips = true;
        CutSceneManager::ExitCutScene(false);
    }
    return false;
}

// The player may draw again from the result, which closes then. If that draw fails, this window has to come back.
void GUI_DirectingGachaWindow::OnAnswer(const proto::GS_GACHA_PLAY_ACK* answer, const IPACKET_ERROR*) {
    if (!answer) UnfoldUnlessDrawn();
}
void GUI_DirectingGachaWindow::UnfoldUnlessDrawn() {
    // A running Reveal and an open result unfold the window themselves later, so here it happens
    // only when neither is there to do it.
    if (m_isFolded && !m_playing && !GuiScene()->IsDisplayOpened<GUI_GachaResultWindow>()) Unfold();
}
void GUI_DirectingGachaWindow::Unfold() {
    // The mark is cleared even if the window is closed, since OnOpened unfolds it anyway.
    m_isFolded = false;
    if (!IsOpened() && !IsOpening()) return;
    m_playing.stop();
    m_playing = run(PlayUnfolding());
}
Routine GUI_DirectingGachaWindow::PlayUnfolding() {
    co_await Play(animGachaWindow, "gui_directinggachawindow_start");
}

void GUI_DirectingGachaWindow::OnTicketsBought(const UI_GACHA_UPDATE& bought) {
    const auto& draws = COMMON_GACHA_INFO::Instance();
    for (const auto& [item, amount] : bought.PurchaseItemList) {
        for (const std::int64_t kind : {KindOf(0), KindOf(1)}) {
            const std::int64_t ticket = draws.GetTicketKindByGachaKIND(kind);
            if (ticket == 0 || ticket != static_cast<std::int64_t>(item.KIND())) continue;
            const std::string name = Util::Text(draws.GetTABLE(kind)->TicketPurchaseName);
            // The first ticket found ends the search, so one purchase shows at most one message:
            // for 3 premium tickets after some other item, it names the ticket and the 3.
            return void(ToastMessage::Show(Util::TextFormat("COMMON_UI_RECRUIT_PURCHASE_TICKET_RESULT", name, amount)));
        }
    }
}

static const Named<GUI_DirectingGachaWindow> s_named;

}  // namespace game
