/*
 * Loads the model of a talk's speaker into the window's model view, places it on his side of the
 * screen and starts its animation. A talk without a model just hides the view left by an earlier
 * one.
 */
#include "ui/guides/TalkModel.h"

#include "data/tables/CLIENT_UI_NPCMODEL_INFO.h"
#include "ui/models/GUI_ModelViewManager.h"

namespace game {

void ShowTalkModel(GUI_Talk& window, const TalkDataPack& talk) {
    if (!talk.isModel) {
        if (GUI_ModelView* const last = GUI_ModelViewManager::Find(window)) last->SetVisible(false);
        return;
    }
    const auto& models = CLIENT_UI_NPCMODEL_INFO::Instance();
    const auto* const row = models.GetTABLE(talk.ShowHeroKIND);
    const std::string root(models.GetModelViewRoot(talk.ShowHeroKIND)),
        group(models.GetAssetBundlePath(talk.ShowHeroKIND));
    // Checked before the shader value and the view are touched, and before row is dereferenced.
    if (!row || root.empty() || group.empty()) return;
    if (talk.ShaderKind != 0) globalShaderValues["_G_HoloMode"] = talk.ShaderKind == 1 ? 1 : 0;
    // A table scale of 0 counts as 1, giving 800; 1.5 gives 1200. On the left the x scale is
    // negated, which mirrors the model.
    const float scale = 800 * (row->RelativeScale == 0 ? 1 : row->RelativeScale);
    GUI_ModelView& view = *GUI_ModelViewManager::Load(
        window, {root, group, std::string(row->AssetName)},
        {.modelPosition = Vec3(talk.isRight ? 300 : -430, -1150, 1000) + row->RelativePosition,
         .modelScale = {talk.isRight ? scale : -scale, scale, scale},
         .modelRotation = fromEuler({0, talk.isRight ? -180 : -187, 0}),
         .cameraDepth = 37,
         .isHologram = talk.ShaderKind == 1 || talk.ShaderKind == 2},
        {.layer = GUI_ModelView::kTalks});
    const auto& animator = view.Model().getOrAdd<UnitAnimator>();
    if (talk.AssetName.empty()) {
        view.PlayAnimation(GUI_ModelView::AnimationType::Idle);
    } else if (!animator.IsPlaying(talk.AssetName)) {
        // Reached only if another animation is playing, or none.
        view.PlayAnimation(talk.AssetName);
    }
}

}  // namespace game
