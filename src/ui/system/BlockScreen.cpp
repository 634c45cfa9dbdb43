/*
 * Opens, updates and closes the waiting screens, which the current scene finds by display ID; each
 * screen keeps the IDs that block it.
 */
#include "core/BlockScreen.h"

#include "ui/messages/GUI_WaitingBlockScreen.h"
#include "ui/system/GUIScene.h"

namespace game {

static GUI_WaitingBlockScreen* Find(std::string_view displayID) {
    const GUIScene* scene = GUIScene::Instance();
    return scene ? dynamic_cast<GUI_WaitingBlockScreen*>(scene->GetDisplay(displayID)) : nullptr;
}

void Util::ShowBlockScreen(std::string_view displayID, std::string_view blockedID) {
    // An empty ID could not be told apart later for its release, so it takes the same exit as a
    // missing scene.
    GUIScene* scene = blockedID.empty() ? nullptr : GUIScene::Instance();
    if (!scene) return;
    auto* screen = dynamic_cast<GUI_WaitingBlockScreen*>(scene->OpenDisplay(displayID));
    if (screen && screen->IsOpened()) screen->Block(blockedID);
}
void Util::HideBlockScreen(std::string_view displayID, std::string_view blockedID) {
    if (auto* screen = Find(displayID)) screen->Release(blockedID);
}
void Util::ClearBlockScreen(std::string_view displayID) {
    if (auto* screen = Find(displayID)) screen->Close();
}
const std::set<std::string, std::less<>>& Util::GetIDsOfBlockScreen(std::string_view displayID) {
    // Static, because the caller gets a reference that must outlive this call.
    static const std::set<std::string, std::less<>> EMPTY_BLOCKEDIDS;
    const auto* screen = Find(displayID);
    return screen ? screen->BlockedIDs() : EMPTY_BLOCKEDIDS;
}

}  // namespace game
