// Clips for the cameras of cutscenes: which camera shows the scene, and the effects on its picture. Values given as a
// Curve change along the clip.
#include "engine/Camera.h"
#include "engine/Curve.h"
#include "engine/Cutscene.h"
#include "engine/Named.h"
#include "engine/PostEffects.h"
#include "engine/Renderer.h"
#include "story/cutscenes/CutSceneManager.h"
#include "world/camera/GameCameraController.h"
#include "world/graphics/GraphicSetting.h"

namespace game {
using namespace engine;

// The track's actor carries a camera that replaces the game's own. Afterwards the game's camera goes on from the
// actor's place.
struct CustomCameraTrack final : Track {
    void onPlay() override {
        // The actor's camera stays off until a CustomCameraSwichingClip turns it on.
        if (actor) actor->setActive(false);
    }
};
static const Named<CustomCameraTrack> s_cameraTrack;

// Hands the view to the actor's camera for the length of the clip, then gives it back to the
// game's controller.
struct CustomCameraSwichingClip final : Clip {
    void enter() override {
        if (!actor()) return;
        actor()->setActive(true);
        CutSceneManager::CAMERA_OBJECT = actor();
        GameCameraController::HideController(true);
        m_isOn = true;
    }
    void leave() override {
        // Nothing is undone unless enter() really switched, and a second leave() has no effect.
        if (!std::exchange(m_isOn, false)) return;
        CutSceneManager::CAMERA_OBJECT = nullptr;
        GameCameraController::HideController(false);
        // The actor may be gone by now. The shared state above is restored before this check, so
        // it doesn't depend on the actor.
        if (!actor()) return;
        actor()->setActive(false);
        GameCameraController::SetPosition(actor()->position(), HeightCorrection::CALCULATE, true);
    }
    bool m_isOn = false;
};
static const Named<CustomCameraSwichingClip> s_cameraSwitch;

// Effects on the picture of the cutscene's own camera while the cutscene plays. Each clip sets one effect, and resets
// it at its end.
struct CameraPostEffectTrack final : Track {
    Link<PostEffects> _ShaderFile{"_ShaderFile"};  // the effects' initial values; without it the track does nothing
    void onPlay() override {
        Camera* const camera = object().getAbove<Cutscene>()->camera();
        if (!camera || !_ShaderFile) return;
        m_effects = camera->object().getOrAdd<PostEffects>();
        // This copies the profile, so the clips change the camera's values while those of
        // _ShaderFile stay as they are.
        m_effects->profile = _ShaderFile->profile;
        // The video screen starts switched off whatever the initial values say, until a clip turns
        // it on.
        m_effects->profile.colorGrading.videoScreen.on = false;
    }
    void onStopped() override {
        if (m_effects) destroyNow(*m_effects);
    }
    Ref<PostEffects> m_effects;
};
static const Named<CameraPostEffectTrack> s_effectTrack;

// Base of the effect clips. enter() and play() lead to Set(), leave() leads to End(), and both are
// skipped while the track has no effects. Derived clips therefore get a valid profile and needn't
// check for one.
struct PostEffectClip : Clip {
    // Applies the values for time 0 at once instead of waiting for the first play(). A clip that
    // overrides enter() has to call this one to keep that.
    void enter() override { play(0); }
    void play(float time) override {
        if (PostProfile* const profile = Profile()) Set(*profile, time);
    }
    void leave() override {
        if (PostProfile* const profile = Profile()) End(*profile);
    }
    virtual void Set(PostProfile& profile, float time) = 0;
    virtual void End(PostProfile& profile) = 0;

private:
    // Looked up anew at each call, because the track has effects only after an onPlay() that found
    // a camera and a _ShaderFile, and loses them in onStopped().
    PostProfile* Profile() const {
        const auto* const track = object().getAbove<CameraPostEffectTrack>();
        return track && track->m_effects ? &track->m_effects->profile : nullptr;
    }
};

struct CameraPostBloomClip final : PostEffectClip {
    Setting<Curve> Intensity{"Intensity", 0.15f}, Threshold{"Threshold", 0.0f}, SoftKness{"SoftKness", 1.0f},
        Radius{"Radius", 7.0f};
    void Set(PostProfile& profile, float time) override {
        // The leading true switches the effect on, and the rest are the curves' values at this
        // time. End() clears only that flag, so the last values stay in the profile.
        profile.bloom = {true, Intensity->at(time), Threshold->at(time), SoftKness->at(time), Radius->at(time)};
    }
    void End(PostProfile& profile) override { profile.bloom.on = false; }
};
static const Named<CameraPostBloomClip> s_bloom;

struct CameraPostDOFClip final : PostEffectClip {
    Setting<Curve> DOF_distance{"DOF_distance", 0.1f}, DOF_length{"DOF_length", 50.0f},
        DOF_aperture{"DOF_aperture", 30.0f};
    Link<SceneObject> focus{"focus"};  // stays in focus while it and the camera move
    void Set(PostProfile& profile, float time) override {
        // With a focus, DOF_distance is ignored and the distance is measured at each call. A focus
        // at (0, 0, 3) and a camera at (0, 4, 0) give 5.
        const float distance = focus ? engine::length(focus->position() - cutscene().camera()->object().position())
                                     : DOF_distance->at(time);
        // The curves may dip below what is allowed: distance and length are held at 0 or more, the
        // aperture at 0.1 or more.
        profile.depthOfField = {true, std::max(distance, 0.0f), std::max(DOF_aperture->at(time), 0.1f),
                                std::max(DOF_length->at(time), 0.0f)};
    }
    void End(PostProfile& profile) override { profile.depthOfField.on = false; }
};
static const Named<CameraPostDOFClip> s_depthOfField;

struct CameraPostLUTClip final : PostEffectClip {
    Setting<std::string> _LutTex{"_LutTex"};
    Setting<float> _LutPower{"_LutPower"}, playbackSpeed{"playbackSpeed", 1};
    void Set(PostProfile& profile, float time) override {
        // playbackSpeed scales the time at which the weight is read: at speed 2, second 1 of the
        // clip uses the weight of second 2.
        if (!_LutTex->empty()) profile.lookup = {true, _LutTex, _LutPower * weight(time * playbackSpeed)};
    }
    void End(PostProfile& profile) override {
        // Without a texture the clip has set nothing, so the lookup from the track's initial
        // values stays. With one, the lookup is cleared and those initial values don't come back.
        if (!_LutTex->empty()) profile.lookup = {false, "", 0};
    }
};
static const Named<CameraPostLUTClip> s_lookup;

struct CameraPostMotionBlurClip final : PostEffectClip {
    Setting<Curve> ShutterAngle{"ShutterAngle", 270.0f}, SampleCount{"SampleCount", 10.0f},
        FrameBlending{"FrameBlending", 30.0f};
    void Set(PostProfile& profile, float time) override {
        // The curve's sample count is cut to a whole number, so 10.9 gives 10.
        profile.motionBlur = {true, ShutterAngle->at(time), static_cast<int>(SampleCount->at(time)),
                              FrameBlending->at(time)};
    }
    void End(PostProfile& profile) override { profile.motionBlur.on = false; }
};
static const Named<CameraPostMotionBlurClip> s_motionBlur;

struct CameraPostColorGradingClip final : PostEffectClip {
    Setting<bool> ColorGrading{"ColorGrading"}, VideoScreen{"VideoScreen"};
    Setting<Curve> NeutralBlackIn{"NeutralBlackIn", 0.01f}, NeutralWhiteIn{"NeutralWhiteIn", 15.0f},
        NeutralBlackOut{"NeutralBlackOut", 0.0025f}, NeutralWhiteOut{"NeutralWhiteOut", 12.0f},
        NeutralWhiteLevel{"NeutralWhiteLevel", 5.3f}, NeutralWhiteClip{"NeutralWhiteClip", 9.25f};
    Setting<Curve> PostExposure{"PostExposure", 0.7f}, Temperature{"Temperature", -1.25f}, Tint{"Tint", 1.0f},
        HueShift{"HueShift", 1.0f}, Saturation{"Saturation", 1.0f}, Contrast{"Contrast", 0.9f};
    Setting<Vec3> Red{"Red", {1, 0, 0}}, Green{"Green", {0, 1, 0}}, Blue{"Blue", {0, 0, 1}};
    void Set(PostProfile& profile, float time) override {
        PostProfile::ColorGrading& grading = profile.colorGrading;
        // Mind the sense: a true ColorGrading setting turns forceDisable on.
        grading.forceDisable = ColorGrading;
        // Written at each call, so if a CameraPostVideomodeClip plays at the same time, whichever
        // is set last decides whether the screen is on.
        grading.videoScreen.on = VideoScreen;
        grading.tones = {NeutralBlackIn->at(time),  NeutralWhiteIn->at(time),    NeutralBlackOut->at(time),
                         NeutralWhiteOut->at(time), NeutralWhiteLevel->at(time), NeutralWhiteClip->at(time)};
        grading.basic = {PostExposure->at(time), Temperature->at(time), Tint->at(time),
                         HueShift->at(time),     Saturation->at(time),  Contrast->at(time)};
        grading.red = Red;
        grading.green = Green;
        grading.blue = Blue;
    }
    // Resets the whole grading to the type's defaults, including the video screen's values, and
    // not to the initial values of the track.
    void End(PostProfile& profile) override { profile.colorGrading = {}; }
};
static const Named<CameraPostColorGradingClip> s_colorGrading;

struct CameraPostVideomodeClip final : PostEffectClip {  // the picture looks like a monitor that is switched on and off
    Setting<bool> UseStartEffect{"UseStartEffect"};
    Setting<std::string> FrameTex{"FrameTex"};
    Setting<float> fScreenDistortion{"fScreenDistortion", 0.2f}, fLineWidth{"fLineWidth", 1.3f};
    Setting<float> fHardness{"fHardness", 1.35f}, fSpeed{"fSpeed", 0.5f}, playbackSpeed{"playbackSpeed", 1};
    Setting<Color> ScreenColor{"ScreenColor", {0, 0, 1, 1}};

    void enter() override {
        // Without a blend-out the switching off counts as done, so Set() won't start it.
        m_isOff = blendOut <= 0;
        // With the start effect, the start lies 0.1 s ahead. Without it, the start is already 5 s
        // past. Either way the end is put far into the future.
        Tell(UseStartEffect ? 0.1f : -5, 100'000);
        PostEffectClip::enter();
    }
    void Set(PostProfile& profile, float time) override {
        PostProfile::VideoScreen& screen = profile.colorGrading.videoScreen;
        screen.on = true;
        // An empty FrameTex keeps the texture that the profile already has.
        if (!FrameTex->empty()) screen.frameTexture = FrameTex;
        screen.distortion = fScreenDistortion;
        screen.color = ScreenColor;
        screen.lineWidth = fLineWidth;
        screen.hardness = fHardness;
        screen.speed = fSpeed;
        // Starts the switching off once per enter(), when blendOut is left. With a length of 10
        // and a blendOut of 2, that is at time 8 for speed 1 and at time 4 for speed 2. The time
        // is tested first, so the flag isn't set too early.
        if (time * playbackSpeed >= length - blendOut && !std::exchange(m_isOff, true)) Tell(-100'000, 0);
    }
    void End(PostProfile& profile) override { profile.colorGrading.videoScreen.on = false; }

private:
    // The values are global to the shaders, so clips of this kind that overlap share them and the
    // latest call wins.
    static void Tell(float start, float end) {  // seconds from now
        const float now = GraphicSetting::ElapsedTime();
        globalShaderValues["_G_TimeStart_VideoScreen"] = now + start;
        globalShaderValues["_G_TimeEnd_VideoScreen"] = now + end;
    }
    bool m_isOff = false;
};
static const Named<CameraPostVideomodeClip> s_videoScreen;

// Cutscenes ask for shadows and fog with this clip. It does nothing, so the player's own settings stay.
struct QualityOptionSettingClip final : Clip {};
static const Named<QualityOptionSettingClip> s_quality;

}  // namespace game
