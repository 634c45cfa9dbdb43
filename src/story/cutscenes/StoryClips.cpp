// Clips that show something over a cutscene's picture: the story in GUI_StoryCutScene, captions of heroes, bubbles in
// the scene.
#include "core/QDebug.h"
#include "core/scene/TransformExtensionMethods.h"
#include "data/shown/LocalizedText.h"
#include "engine/Animator.h"
#include "engine/Named.h"
#include "ui/guides/GUI_HeroProductEffect.h"
#include "ui/guides/GUI_StoryCutScene.h"
#include "ui/hud/GUI_HUDNoticePuppetIcon.h"
#include "ui/hud/GUI_HUDPuppetTalk.h"
#include "ui/system/GUIScene.h"
#include "ui/system/WorldGUIManager.h"
#include "world/UnitAnimator.h"
#include "world/modes/MachineGunTargets.h"
#include "world/modes/SniperView_Unit.h"
#include "world/territory/WOViewTerritory.h"

namespace game {

// Both tracks close the story window when the cutscene ends. StoryUIControlTrack opens it at the start; with
// StoryUIExtentionTrack the first clip that needs the window opens it.
struct StoryUIExtentionTrack : Track {
    void onStopped() override {
        if (GUIScene* const scene = GUIScene::Instance()) scene->CloseDisplay<GUI_StoryCutScene>();
    }
};
struct StoryUIControlTrack final : StoryUIExtentionTrack {
    void onPlay() override { Open<GUI_StoryCutScene>(); }
};
static const Named<StoryUIExtentionTrack> s_extensionTrack;
static const Named<StoryUIControlTrack> s_controlTrack;

static GUI_StoryCutScene* Window() {
    GUIScene* const scene = GUIScene::Instance();
    auto* const window = scene ? scene->GetDisplay<GUI_StoryCutScene>() : nullptr;
    return window && window->IsOpened() ? window : Open<GUI_StoryCutScene>();
}

struct StoryUIControlClip final : Clip {
    enum CONTROL_TYPE { TALK, TALK_DIR, NARRATION, TITLE, LOCATION, FIXEDNARRATION, FADEIN, FADEOUT };
    Setting<int> _controlType{"_controlType", TALK};
    Setting<std::string> szMainParam{"szMainParam"}, szSubParam{"szSubParam"};  // speaker and text key of a talk
    Setting<bool> bImmediate{"bImmediate"};
    Setting<std::string> _szLocationText{"_szLocationText"};
    Setting<Vec3> _vPosition{"_vPosition", {0, 0, 0}}, _localPosition{"_localPosition", {0, 138, 0}};
    Setting<Pivot> _eAnchor{"_eAnchor", Pivot::Center};
    Setting<float> playbackSpeed{"playbackSpeed", 1};

    void enter() override {
        constexpr float kLate = 0.05f;  // a clip that was jumped over shows nothing
        m_window = end() < cutscene().time() - kLate ? nullptr : Window();
        if (!m_window) return;
        switch (_controlType) {
            case TALK:
                return m_window->SetTalkText(szMainParam.value, szSubParam.value, &cutscene());
            case TALK_DIR:
                return m_window->SetTalkText(szMainParam.value, szSubParam.value);
            case NARRATION:
                return m_window->SetNarration(szMainParam.value, &cutscene());
            case FIXEDNARRATION:
                return m_window->SetNarration(szMainParam.value, nullptr, _localPosition);
            case TITLE:
                return m_window->SetTitle(szMainParam.value, szSubParam.value);
            case LOCATION:
                return m_window->SetLocation(_szLocationText.value, _vPosition, _eAnchor);
            default:
                m_window->ClearText();
                return play(0);
        }
    }
    void play(float time) override {
        const float way = bImmediate || length <= 0 ? 1 : time * playbackSpeed / length;
        if (m_window && _controlType == FADEIN) m_window->SetFadeSprite(way);
        if (m_window && _controlType == FADEOUT) m_window->SetFadeSprite(1 - way);
    }
    void leave() override {
        const bool endsWithClip = _controlType == TITLE || _controlType == TALK_DIR || _controlType == FIXEDNARRATION;
        if (m_window && endsWithClip) m_window->ResetRoots();
    }
    Ref<GUI_StoryCutScene> m_window;
};
static const Named<StoryUIControlClip> s_control;

struct StoryUIAttachClip final : Clip {  // attaches a copy of a scene's object to an anchor of the window
    Link<SceneObject> _AttachPrefab{"_AttachPrefab"};
    Setting<Vec3> _vPosition{"_vPosition", {0, 0, 0}};
    Setting<Pivot> _eAnchor{"_eAnchor", Pivot::Center};
    void enter() override {
        GUI_StoryCutScene* const window = _AttachPrefab ? Window() : nullptr;
        if (!window) return;
        m_copy = _AttachPrefab->clone(&window->GetAnchorRoot(_eAnchor));
        m_copy->setActive(true);
        m_copy->localPosition = _vPosition;
    }
    void leave() override {
        if (m_copy) destroyNow(*m_copy);
    }
    Ref<SceneObject> m_copy;
};
static const Named<StoryUIAttachClip> s_attach;

struct StoryUIETCClip final : Clip {  // only opens the window
    void enter() override { Window(); }
};
static const Named<StoryUIETCClip> s_etc;

struct UIEffectClip final : Clip {  // the caption of a hero or a unit
    Setting<std::string> _szLocationText{"_szLocationText"}, _szSubName_TextKey{"_szSubName_TextKey"};
    Setting<std::string> _szCamp{"_szCamp"}, _szSkill{"_szSkill"};
    Setting<int> _controlType{"_controlType"};  // 0: a hero; 1: a unit; else an empty window
    void enter() override {
        m_window = Open<GUI_HeroProductEffect>();
        if (!m_window || _controlType < 0 || _controlType > 1) return;
        m_window->Show({.isUnit = _controlType == 1,
                        .name = _szLocationText.value,
                        .subName = _szSubName_TextKey.value,
                        .camp = _szCamp.value,
                        .skill = _szSkill.value});
    }
    void leave() override {
        if (m_window) m_window->Close();
    }
    Ref<GUI_HeroProductEffect> m_window;
};
static const Named<UIEffectClip> s_caption;

// Figures of the scene

struct StoryPlayAnimatorClip final : Clip {  // starts an animation of the track's actor, which then runs on its own
    Setting<std::string> _AnimationClipName{"_AnimationClipName"};
    Setting<float> playbackSpeed{"playbackSpeed", 1};
    void enter() override {
        m_animator = actor() ? GetComponentRecursive<Animator>(*actor()) : nullptr;
        if (!m_animator)
            QDebug::LogError("Animator Track requires that the actor has the Animator Component attached.");
        if (m_animator && m_animator->active()) m_animator->crossFade(_AnimationClipName.value, blendIn);
    }
    void play(float) override {
        if (m_animator) m_animator->speed = playbackSpeed;
    }
    Ref<Animator> m_animator;
};
static const Named<StoryPlayAnimatorClip> s_playAnimator;

// Plays an animation of the first Unit at or below the track's actor: a unit of one of the game's modes, or an animal.
template <class Unit>
struct UnitClip : Clip {
    Setting<std::string> _AniName{"_AniName"};
    Setting<float> _TransitionTime{"_TransitionTime"};
    void enter() override {
        auto* const unit = actor() ? GetComponentRecursive<Unit>(*actor()) : nullptr;
        if (!unit || _AniName->empty()) return;
        if constexpr (std::is_same_v<Unit, UnitAnimator>) {
            unit->Play(_AniName.value, _TransitionTime);
        } else {
            unit->PlayAnimation(_AniName.value, _TransitionTime);  // ignored by a dead unit
        }
    }
};
struct ZQ_MachinGunUnitClip final : UnitClip<MachineGun_Unit> {
    Setting<int> AniType{"AniType"};  // 1: the cutscene pauses at the clip's end
    void leave() override {
        if (AniType == 1) cutscene().pause();
    }
};
struct ZQ_SniperViewUnitClip final : UnitClip<SniperView_Unit> {};
struct ZQ_TerritoryUnitClip final : UnitClip<UnitAnimator> {};
static const Named<ZQ_MachinGunUnitClip> s_machineGunUnit;
static const Named<ZQ_SniperViewUnitClip> s_sniperViewUnit;
static const Named<ZQ_TerritoryUnitClip> s_territoryUnit;

struct HUDClip final : Clip {  // shows a bubble or a hero's icon over an object of the scene
    enum CONTROL_TYPE { TALK_BOX, HERO_TALK_BOX, HUD };
    Setting<int> _controlType{"_controlType", TALK_BOX};
    Setting<std::string> _szLocationText{"_szLocationText"};
    Setting<std::int64_t> _HeroKIND{"_HeroKIND"};
    Setting<float> _Size{"_Size", 1};
    Link<SceneObject> _AttachPrefab{"_AttachPrefab"};

    void enter() override {
        WorldGUIManager* const plates = GUIScene::WorldGUIManager();
        if (!_AttachPrefab || !plates || _AttachPrefab->get<PuppetView>()) return;  // it has a bubble or icon already
        static int s_count = 0;
        m_view = &PuppetView::At(*_AttachPrefab, ObjID(EnumCategory::Puppet, 0, ++s_count));
        if (_controlType == HUD) {
            plates->OpenHUD<GUI_HUDNoticePuppetIcon>(m_view.get(),
                                                     {.hudtype = GUI_HUDNoticePuppetIcon::HUDType::HeroHudICon,
                                                      .productKind = static_cast<std::uint64_t>(_HeroKIND.value),
                                                      .hudSize = _Size});
        } else {
            using ShowType = GUI_HUDPuppetTalk::ShowType;
            plates->OpenHUD<GUI_HUDPuppetTalk>(
                m_view.get(), {.Message = Util::Text(_szLocationText.value),
                               .Size = _Size,
                               .HeroKIND = _HeroKIND,
                               .UIType = _controlType == HERO_TALK_BOX ? ShowType::Sprite : ShowType::Normal});
        }
    }
    void leave() override {
        if (m_view) destroyNow(*m_view);  // also closes the bubble or icon
    }
    Ref<PuppetView> m_view;
};
static const Named<HUDClip> s_hud;

}  // namespace game
