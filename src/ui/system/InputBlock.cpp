/*
 * Passes requests to block input on to the workspace of the current GUI scene. Without a scene or
 * a workspace, the questions answer false and the requests are dropped, not kept for later.
 */
#include "core/InputBlock.h"

#include "ui/system/GUIScene.h"
#include "ui/system/GUIWorkspace.h"

namespace game {

static GUIWorkspace* Workspace() {
    const GUIScene* scene = GUIScene::Instance();
    return scene ? scene->Workspace() : nullptr;
}

bool Util::IsBlockedInput() {
    return Workspace() && Workspace()->IsTouchBlockerOn();
}
void Util::BlockInput(bool block) {
    // All callers that give no key of their own share this one.
    BlockInput("BlockInput()", block);
}
void Util::BlockInput(std::string_view blockKey, bool block, bool forceUnblock) {
    GUIWorkspace* workspace = Workspace();
    if (!workspace) return;
    block ? workspace->AddTouchBlocker(blockKey) : workspace->RemoveTouchBlocker(blockKey, forceUnblock);
}

bool Util::IsBlockedInputToWorld() {
    return Workspace() && Workspace()->IsHoldingInputToWorld();
}
void Util::BlockInputToWorld(bool block) {
    if (GUIWorkspace* workspace = Workspace()) workspace->HoldInputToWorld(block);
}

}  // namespace game
