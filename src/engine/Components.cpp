// The engine's own components that templates and scenes may name.
#include "engine/Animator.h"
#include "engine/Audio.h"
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "engine/Cutscene.h"
#include "engine/Named.h"
#include "engine/Particles.h"
#include "engine/PostEffects.h"
#include "engine/Renderer.h"
#include "engine/ScrollView.h"
#include "engine/WidgetTween.h"
#include "engine/Widgets.h"

namespace engine {

// Each of these objects is built during the program's static initialization, in the order they
// stand here. None is given an argument, so the type in the angle brackets is all that tells them
// apart. Since other source files' statics may be initialized earlier or later, no static
// elsewhere may count on these being ready.
static const Named<Animator> s_animator;
static const Named<AudioListener> s_audioListener;
static const Named<AudioSource> s_audioSource;
// Only the concrete shapes can stand in this list: Collider itself leaves hit and bounds pure
// virtual, so no object of it can be made.
static const Named<BoxCollider> s_boxCollider;
static const Named<Button> s_button;
static const Named<Camera> s_camera;
static const Named<CenterOnChild> s_centerOnChild;
static const Named<Cutscene> s_cutscene;
static const Named<DragScrollView> s_dragScrollView;
static const Named<GroundCollider> s_groundCollider;
static const Named<Input> s_input;
static const Named<Label> s_label;
static const Named<Light> s_light;
static const Named<LineRenderer> s_lineRenderer;
// Clip, the base class, has no entry, as its enter, play and leave do nothing; a template takes a
// derived clip such as this one, under an object with a Track.
static const Named<MessageClip> s_messageClip;
static const Named<Outline> s_outline;
static const Named<Panel> s_panel;
static const Named<ParticleSystem> s_particleSystem;
static const Named<PopupList> s_popupList;
static const Named<PostEffects> s_postEffects;
static const Named<ProgressBar> s_progressBar;
static const Named<Renderer> s_renderer;
static const Named<ScrollView> s_scrollView;
static const Named<SkeletonAnimation> s_skeletonAnimation;
static const Named<Slider> s_slider;
static const Named<SphereCollider> s_sphereCollider;
static const Named<Sprite> s_sprite;
static const Named<TextureWidget> s_textureWidget;
static const Named<TextMesh> s_textMesh;
static const Named<Toggle> s_toggle;
static const Named<TouchEvents> s_touchEvents;
static const Named<Track> s_track;
static const Named<TweenAlpha> s_tweenAlpha;
static const Named<TweenColor> s_tweenColor;
static const Named<TweenFill> s_tweenFill;
static const Named<TweenPosition> s_tweenPosition;
static const Named<TweenRotation> s_tweenRotation;
static const Named<TweenScale> s_tweenScale;
static const Named<UiCamera> s_uiCamera;
static const Named<Widget> s_widget;

}  // namespace engine
