/*
 * Covers the screen for as long as somebody needs it, and dresses the cover with a picture and a
 * tip where the screen has widgets for them. Opening registers the screen as a touch blocker of
 * the workspace, and closing or termination takes that back. The set of names decides when Release
 * closes the screen; Block merely records a name and opens nothing.
 */
#include "ui/messages/GUI_WaitingBlockScreen.h"

#include <algorithm>

#include "core/Enums.h"
#include "core/SceneChangeManager.h"
#include "core/math/Random.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_LOADING_INFO.h"
#include "engine/Named.h"
#include "engine/WidgetTween.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "ui/system/GUIScene.h"
#include "ui/system/GUIWorkspace.h"

namespace game {

GUIWorkspace* GUI_WaitingBlockScreen::Workspace() const {
    return GuiScene() ? GuiScene()->Workspace() : nullptr;
}

void GUI_WaitingBlockScreen::OnOpened(const Param&) {
    if (Workspace()) Workspace()->AddTouchBlocker(PrefabID());
    // Rewound first, because the tweens may still stand at their end from an earlier opening.
    for (TweenAlpha* tween : object().getAll<TweenAlpha>(true)) {
        tween->resetToBeginning();
        tween->playForward();
    }
    RefreshLoadingInfos();
}
void GUI_WaitingBlockScreen::OnClosed(bool) {
    m_BlockedIDs.clear();
    if (Workspace()) Workspace()->RemoveTouchBlocker(PrefabID(), true);
}
void GUI_WaitingBlockScreen::OnTerminated() {  // the screen may still be open
    OnClosed(true);
}
void GUI_WaitingBlockScreen::Release(std::string_view blockedID) {
    // Names are kept once, so two Blocks under one name are undone by a single Release. An unknown
    // name removes nothing, but the screen still closes if no name is left.
    if (const auto id = m_BlockedIDs.find(blockedID); id != m_BlockedIDs.end()) m_BlockedIDs.erase(id);
    if (m_BlockedIDs.empty()) Close();
}

void GUI_WaitingBlockScreen::RefreshLoadingInfos() {
    RefreshToolTipInfos();
    RefreshTextureInfos();
}

// Shows a random tip that suits the level of the player's headquarters.
void GUI_WaitingBlockScreen::RefreshToolTipInfos() {
    if (!_loadingTitle || !_loadingTip) return;
    // A player without headquarters counts as level 1.
    const int level = std::max(1, User::BuildingContainer().GetBuildingHighestLevel(eBuildingKind::HEAD_QUARTER));
    std::vector<const CLIENT_LOADING_INFO::tagTOOLTIPTABLE*> tips;
    for (const auto& tip : CLIENT_LOADING_INFO::Instance().GetTOOLTIPTABLE()) {
        if (tip.MIN_LV <= level && level <= tip.MAX_LV) tips.push_back(&tip);
    }
    // Keeps the old texts, and keeps RandomBelow from being asked for a number below 0.
    if (tips.empty()) return;
    const auto* tip = tips[RandomBelow(tips.size())];
    _loadingTitle->text = Util::Text(tip->TIP_TITLE);
    _loadingTip->text = Util::Text(tip->TIP);
}

void GUI_WaitingBlockScreen::RefreshTextureInfos() {
    if (!_loadingScreen) return;
    const auto& table = CLIENT_LOADING_INFO::Instance();
    const auto [m_eBattleType, m_LoadingTextureKIND] = SceneChangeManager::FadeParam();
    // Without a row for its kind, an exploration battle falls through to the picture of its battle
    // type.
    if (m_eBattleType == EnumBattle::BATTLE_EXPLORE) {
        if (const auto* row = table.GetEXPLOREBATTLE_TEXTURETABLE(m_LoadingTextureKIND)) {
            Util::TextureTo(_loadingScreen, row->TEXTUREKEY);
            return;
        }
    }
    if (const auto* row = table.GetTEXTURETABLE(m_eBattleType)) Util::TextureTo(_loadingScreen, row->TEXTUREKEY);
}

static const Named<GUI_WaitingBlockScreen> s_named;

}  // namespace game
