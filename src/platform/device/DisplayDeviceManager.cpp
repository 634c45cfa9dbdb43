/*
 * Sets and watches the screen's resolution and orientation, and sets its frame rate. An order
 * changes the screen, remembers the wanted value and notes the frame; the checks of the following
 * frames compare the screen with it and report first that it is changing, then that it has
 * changed. SetupFactoryData comes first, then Initialize, for which the StartUp routine waits;
 * until that routine is through, SetScreenResolution and SetScreenOrientation refuse. Frame rates
 * go their own way, by quality, through m_frames.
 */
#include "platform/device/DisplayDeviceManager.h"

#include <algorithm>
#include <cmath>

#include "core/QDebug.h"
#include "core/content/Defines.h"
#include "core/text/Format.h"
#include "engine/Application.h"
#include "engine/Camera.h"
#include "engine/Frame.h"
#include "engine/Preferences.h"

namespace game {
using engine::frame;
using engine::preferences;
using engine::Rect;
using engine::screen;
using Orientation = engine::ScreenOrientation;

static constexpr long kFramesToWait = 5;  // a screen that hasn't changed by then won't

static ScreenSize NativeResolution() {
    return {screen().displayWidth, screen().displayHeight};
}
static std::pair<ScreenSize, ScreenSize> Resolutions() {  // the windows' and the display's, or defaults while unknown
    const ScreenSize factory = DisplayDeviceManager::FactoryResolution,
                     display = DisplayDeviceManager::DisplayResolution;
    return {factory.IsEmpty() ? Defines::FactorySetting::RESOLUTION : factory,
            display.IsEmpty() ? NativeResolution() : display};
}

// Current state

ScreenSize DisplayDeviceManager::ScreenResolution() {
    return {static_cast<int>(engine::screenSize().x), static_cast<int>(engine::screenSize().y)};
}
float DisplayDeviceManager::DisplayDPI() {
    // Scaled in this one place, so the startup, last and lowest DPI all compare on the same scale:
    // a screen of 300 counts as 270.
    return screen().dpi * 0.9f;
}
int DisplayDeviceManager::ScreenRefreshRate() {
    const int rate = screen().refreshRate;
    // Odd rates go up by one, 119 to 120, and a rate below 1 counts as 60.
    return rate < 1 ? 60 : rate + (rate & 1);  // 59 is an inexactly measured 60
}

ScreenSize DisplayDeviceManager::LogicalResolution() {
    const auto [factory, display] = Resolutions();
    const Orientation axis = factory.Orientation();
    constexpr float kSameAspect = 0.001f;
    // Equal within the tolerance, so rounded pixel sizes don't matter: a 1280x720 factory size
    // stays as it is on a 1920x1080 display. Otherwise it is fitted to the display's aspect in the
    // way ConstraintFactory asks for.
    if (std::abs(factory.GetLongAxisAspect(axis) - display.GetLongAxisAspect(axis)) <= kSameAspect) return factory;
    return factory.CalcSizeWithAspect(display, axis, ConstraintFactory);
}
bool DisplayDeviceManager::ExistsSafeArea() {
    const Rect area = engine::safeArea();
    // Compares sizes only: an area as large as the screen counts as none, wherever it begins.
    return ScreenSize{static_cast<int>(area.width), static_cast<int>(area.height)} != ScreenResolution();
}
Rect DisplayDeviceManager::GetLogicalSafeArea() {
    const ScreenSize logical = LogicalResolution(), pixels = ScreenResolution();
    // Also keeps a screen size that isn't valid out of the division below.
    if (!ExistsSafeArea() || !pixels.Valid()) {
        return {0, 0, static_cast<float>(logical.width), static_cast<float>(logical.height)};
    }
    // One factor for both axes, from the long sides: 1280 logical units on 2560 pixels give 0.5,
    // so an inset of 100 pixels becomes about 50.
    const float scale = static_cast<float>(logical.Long()) / static_cast<float>(pixels.Long());
    const auto place = [&](float length, int most) {
        return static_cast<float>(std::clamp(ScreenSize::NormalizeAxisLenF(length * scale), 0, most));
    };
    const Rect area = engine::safeArea();
    const float left = place(area.x, logical.width), bottom = place(area.y, logical.height);
    // Width and height are differences of edges already rounded and clamped, so the area can't
    // reach beyond the logical screen.
    return {left, bottom, place(area.right(), logical.width) - left, place(area.top(), logical.height) - bottom};
}

// Set-up

bool DisplayDeviceManager::SetupFactoryData(int width, int height, EnumAspectFit constraintFactory) {
    // The first call wins; later ones change nothing and get false.
    if (!FactoryResolution.IsEmpty()) return false;
    FactoryResolution = {width, height};
    ConstraintFactory = constraintFactory;
    DisplayResolution = NativeResolution();
    // Both sizes must lie the same way: a native 1080x1920 beside a 1280x720 factory size is kept
    // as 1920x1080.
    if (DisplayResolution.Landscape() != FactoryResolution.Landscape()) DisplayResolution.SwapAxis();
    return true;
}

void DisplayDeviceManager::Initialize(int highestShortLength, int lowestShortLength, float lowestDPI, bool autoRotation,
                                      int version) {
    // Takes effect once. Bad arguments return before the exchange, so a later call with good ones
    // still counts; the negated test also turns away NaN. Setting the flag is what lets StartUp go
    // on.
    if (lowestShortLength < 1 || !(lowestDPI > 0) || std::exchange(m_settingsFinished, true)) return;
    const Orientation axis = FactoryResolution.Orientation();
    // Gives the factory size this short side, grows it to the display's aspect and never exceeds
    // the display's own short side.
    const auto shortAxis = [&](int length) {
        const ScreenSize size = FactoryResolution.ResizeShortAxis(length, axis);
        const int fitted = size.CalcSizeWithAspect(DisplayResolution, axis, EnumAspectFit::GrowOnly).Short();
        return std::min(fitted, DisplayResolution.Short());
    };
    const int low = std::max(lowestShortLength, LOWEST_SHORT_LENGTH);
    m_lowestShortAxisLength = shortAxis(low);
    // Below 1 means no limit of its own: the display's full short side. Otherwise it is raised to
    // at least the low one, so the two can't cross.
    m_highestShortAxisLength =
        highestShortLength < 1 ? DisplayResolution.Short() : shortAxis(std::max(highestShortLength, low));
    m_lowestDPI = std::max(lowestDPI, LOWEST_DPI);
    m_autoRotation = autoRotation;
    // At least 1, which sets it apart from the 0 that GetSavedVersion gives when nothing was
    // saved.
    m_version = std::max(version, 1);
}

void DisplayDeviceManager::awake() {
    if (!PreAwake()) return;
    // Maximum takes the refresh rate of this moment and doesn't follow later changes by itself.
    // SetFrameQuality ignores qualities that aren't in this table.
    m_frames = {{eFrameQuality::Default, {}},
                {eFrameQuality::Maximum, {ScreenRefreshRate(), 0}},
                {eFrameQuality::Minimum, {LOWEST_FPS, 0}},
                {eFrameQuality::Fixed, {}}};
    engine::application().onFocus.add({this, &DisplayDeviceManager::OnFocus});
    engine::application().onPause.add({this, &DisplayDeviceManager::OnPause});
}
void DisplayDeviceManager::start() {
    run(StartUp());
}

engine::Routine DisplayDeviceManager::StartUp() {
    // From here on SetFrameQuality works, well before resolutions can be set.
    m_systemStarted = true;
    DisplayResolution = NativeResolution();
    m_lastScreenOrientation = PrevScreenOrientation = screen().orientation;
    m_lastDeviceOrientation = PrevDeviceOrientation = screen().deviceOrientation;
    m_startupDPI = m_lastDPI = DisplayDPI();
    // Gives the screen up to ten frames to reach the display's size, then goes on either way.
    for (int i = 0; i < 10 && DisplayResolution != ScreenResolution(); ++i) co_await engine::nextFrame();
    m_stable = true;
    while (!m_settingsFinished) co_await engine::nextFrame();

    VerifySystemDefaultSettings();
    // Without an order so far, the display's own size becomes the wanted one;
    // CheckScreenResolution would otherwise compare the screen with an empty size.
    if (m_orderedScreenResolution.IsEmpty()) m_orderedScreenResolution = DisplayResolution;
    if (m_orderedScreenOrientation == Orientation::AutoRotation) {
        m_orderedScreenOrientation = DisplayResolution.Orientation();
    }
    unsigned flags = None;
    // Sees the orders of the set-up through, one frame per turn. The flags of all turns are
    // gathered, so listeners get a single notice at the end.
    do {
        if (ChangingScreenResolution() || ChangingScreenOrientation()) co_await engine::nextFrame();
        flags |= CheckScreenResolution() | CheckScreenOrientation();
    } while (ChangingScreenResolution() || ChangingScreenOrientation());

    // Set after the loop, because update would otherwise run the same checks and use up changes
    // that belong in this notice.
    m_initialized = true;
    flags |= CheckDeviceStates();
    MakeRecommendedResolutionList();
    if (flags) onNotifyScreen(flags);
}

void DisplayDeviceManager::VerifySystemDefaultSettings() {
    if (FactoryResolution.IsEmpty()) {
        QDebug::LogError("[DisplayDeviceManager] Unknown Factory ScreenSize !!");
        // Also sets DisplayResolution anew and turns it to landscape if needed, so the two agree
        // in the test below.
        SetupFactoryData(1280, 720, EnumAspectFit::GrowOnly);
    }
    if (FactoryResolution.Landscape() != DisplayResolution.Landscape()) {
        QDebug::LogError(
            "[DisplayDeviceManager] Screen orientation mismatch! Check Build options! Factory {0}/ System {1}",
            FactoryResolution.ToString(), DisplayResolution.ToString());
        DisplayResolution.SwapAxis();
        // Forced, because the order must go out even if the screen already has this size; a
        // correction like this isn't saved.
        OrderResolution(DisplayResolution, EnumSaveResolution::No, true);
    }
    m_lastScreenResolution = m_lastDisplayResolution = DisplayResolution;
    const Orientation now = screen().orientation;
    const bool landscape = FactoryResolution.Landscape();
    const bool fits = landscape ? ScreenSize::IsHorizontalDirection(now) : ScreenSize::IsVerticalDirection(now);
    // Keeps the present direction if it lies along the factory's axis, else takes LandscapeLeft or
    // Portrait. Forced, so that the permitted turns are set even when the direction stays.
    OrderOrientation(fits ? now : landscape ? Orientation::LandscapeLeft : Orientation::Portrait, m_autoRotation, true);
}

// Resolutions

ScreenSize DisplayDeviceManager::CalcResolutionByShortAxis(int length) const {
    if (length >= DisplayResolution.Short()) return DisplayResolution;
    const ScreenSize size = DisplayResolution.ResizeShortAxis(length, DisplayResolution.Orientation());
    // DPI shrinks with the long side. A 2560x1440 display at 400 asked for 720 gives 1280x720 at
    // 200; with a lowest DPI of 250 that is scaled by 1.25, to about 1600x900.
    const float dpi = static_cast<float>(size.Long()) / static_cast<float>(DisplayResolution.Long()) * m_startupDPI;
    return dpi < m_lowestDPI ? size.CalcScale(m_lowestDPI / dpi) : size;
}

// Offers High, and also Low and Medium if they differ enough from it.
void DisplayDeviceManager::MakeRecommendedResolutionList() {
    const ScreenSize high = CalcResolutionByShortAxis(std::min(DisplayResolution.Short(), m_highestShortAxisLength));
    const ScreenSize low = CalcResolutionByShortAxis(std::min(high.Short(), m_lowestShortAxisLength));
    m_resolutions = {{eResolutionQuality::High, high}};
    if (low.Long() >= high.Long() || !low.Valid()) return;
    const float longest = static_cast<float>(high.Long()), ratio = longest / static_cast<float>(low.Long());
    // Too close to be worth a choice: for long sides of 1600 and 1500 the ratio is 1.07, and the
    // smaller size is offered as High, alone.
    if (ratio < 1.1f) {
        m_resolutions[eResolutionQuality::High] = low;
        return;
    }
    m_resolutions[eResolutionQuality::Low] = low;
    // Just under 1.5, so that a ratio of 1.5 passes despite float rounding.
    if (ratio < 1.4999f) return;
    // Halfway between the long sides: 2560 and 1280 give 1920, so High is scaled by 0.75.
    const float middle = longest - static_cast<float>(high.Long() - low.Long()) / 2;
    m_resolutions[eResolutionQuality::Medium] = high.CalcScale(middle / longest);
}

eResolutionQuality DisplayDeviceManager::GetResolutionQuality(const ScreenSize& size) const {
    if (size.IsEmpty()) return eResolutionQuality::Unknown;
    const auto known = std::ranges::find(m_resolutions, size, [](const auto& entry) { return entry.second; });
    // A valid size that isn't on offer, such as one set by SetScreenResolutionByShortAxis, is
    // Custom.
    return known == m_resolutions.end() ? eResolutionQuality::Custom : known->first;
}

bool DisplayDeviceManager::OrderResolution(ScreenSize size, EnumSaveResolution save, bool forced) {
    const ScreenSize now = ScreenResolution();
    if (!size.Valid()) return false;
    // Asking again for the present size, or for the one already under way, is refused; a repeated
    // order would restart the count of frames.
    if (!forced && (size == now || (ChangingScreenResolution() && size == m_orderedScreenResolution))) return false;
    m_lastScreenResolution = now;
    engine::setScreenSize({size.width, size.height});
    m_orderedScreenResolution = size;
    m_frameScreenResolution = frame().number;
    // Added to, not overwritten: a later order without saving doesn't cancel a save that an order
    // still under way has asked for.
    m_needToSaveScreenResolution |= save == EnumSaveResolution::WhenChanged;
    return true;
}
bool DisplayDeviceManager::SetScreenResolution(ScreenSize size, EnumSaveResolution save) {
    return m_initialized && OrderResolution(size, save, false);
}
bool DisplayDeviceManager::SetScreenResolution(eResolutionQuality quality, EnumSaveResolution save) {
    const auto known = m_resolutions.find(quality);
    // Only sizes on offer can be chosen: when the list holds just High, asking for Medium gives
    // false.
    return IsQualityType(quality) && known != m_resolutions.end() && SetScreenResolution(known->second, save);
}
bool DisplayDeviceManager::SetScreenResolutionByShortAxis(int length, EnumSaveResolution save) {
    // The lower limit is applied last, so it wins even on a display that is smaller.
    const int kept = std::max(std::min(length, DisplayResolution.Short()), LOWEST_SHORT_LENGTH);
    return SetScreenResolution(DisplayResolution.ResizeShortAxis(kept, DisplayResolution.Orientation()), save);
}
bool DisplayDeviceManager::SetScreenResolutionByLongAxis(int length, EnumSaveResolution save) {
    const int kept = std::max(std::min(length, DisplayResolution.Long()), LOWEST_LONG_LENGTH);
    return SetScreenResolution(DisplayResolution.ResizeLongAxis(kept, DisplayResolution.Orientation()), save);
}

// Orientation

static void AllowTurning(Orientation axis, bool allowed) {
    // Turning is permitted along one axis at a time; with allowed false all four directions are
    // barred.
    const bool across = allowed && ScreenSize::IsHorizontalDirection(axis);
    const bool upright = allowed && ScreenSize::IsVerticalDirection(axis);
    screen().mayTurnToLandscapeLeft = screen().mayTurnToLandscapeRight = across;
    screen().mayTurnToPortrait = screen().mayTurnToPortraitUpsideDown = upright;
}

bool DisplayDeviceManager::OrderOrientation(Orientation orientation, bool autoRotation, bool forced) {
    if (!ScreenSize::ExistsDirection(orientation)) return false;
    const Orientation now = screen().orientation;
    const bool known = orientation == now || (ChangingScreenOrientation() && orientation == m_orderedScreenOrientation);
    // A different autoRotation is reason enough for a new order, even if the direction stays.
    if (!forced && autoRotation == m_autoRotation && known) return false;
    m_lastScreenOrientation = now;
    // No turning while the order is under way; CheckScreenOrientation permits it again along this
    // axis when the order is done.
    AllowTurning(orientation, false);
    engine::setScreenOrientation(orientation);
    m_autoRotation = autoRotation;
    m_orderedScreenOrientation = orientation;
    m_frameScreenOrientation = frame().number;
    return true;
}
bool DisplayDeviceManager::SetScreenOrientation(Orientation orientation, bool autoRotation) {
    return m_initialized && OrderOrientation(orientation, autoRotation, false);
}

// Each frame

void DisplayDeviceManager::update() {
    if (!m_initialized) return;
    // Joined with a single bar, so each check runs in each frame, even when an earlier one has
    // something to report.
    unsigned flags = CheckScreenResolution() | CheckScreenOrientation() | CheckDeviceDirection();
    if (const unsigned states = CheckDeviceStates()) {
        flags |= states;
        MakeRecommendedResolutionList();
    }
    if (flags) onNotifyScreen(flags);
}

static bool StillChanging(long orderedIn, bool reached) {
    // The frame of the order always counts as changing, even if the value already fits. An order
    // from frame 100 that isn't reached still counts in 105 and is given up in 106.
    return frame().number == orderedIn || (!reached && orderedIn + kFramesToWait >= frame().number);
}

unsigned DisplayDeviceManager::CheckScreenResolution() {
    const ScreenSize now = ScreenResolution();
    const bool asOrdered = now == m_orderedScreenResolution;
    if (!ChangingScreenResolution()) {
        if (now == m_lastScreenResolution) return None;
        if (!asOrdered) {  // the screen changed by itself
            // Puts the wanted size back; the following frames then treat it like any other order.
            OrderResolution(m_orderedScreenResolution, EnumSaveResolution::No, true);
            return None;
        }
    } else if (StillChanging(m_frameScreenResolution, asOrdered)) {
        return ResolutionChanging;
    }
    // An order that was given up gets here too. The size the screen really has becomes the last
    // one, so the next frame sees nothing new and doesn't order again.
    PrevScreenResolution = std::exchange(m_lastScreenResolution, now);
    m_frameScreenResolution = -1;
    // Saved only now, because SaveSettings stores the size the screen has and not the one that was
    // ordered.
    if (std::exchange(m_needToSaveScreenResolution, false)) SaveSettings();
    return ResolutionChanged;
}

unsigned DisplayDeviceManager::CheckScreenOrientation() {
    const Orientation now = screen().orientation;
    if (!ChangingScreenOrientation()) {
        if (now == m_lastScreenOrientation) return None;
        const bool sameAxis =
            ScreenSize::IsHorizontalDirection(now) == ScreenSize::IsHorizontalDirection(m_orderedScreenOrientation);
        // A turn from one landscape side to the other is accepted as a change; one to the other
        // axis is ordered back.
        if (!ScreenSize::ExistsDirection(now) || !sameAxis) {
            OrderOrientation(m_orderedScreenOrientation, m_autoRotation, true);
            return None;
        }
    } else {
        if (StillChanging(m_frameScreenOrientation, now == m_orderedScreenOrientation))
            return ScreenOrientationChanging;
        // Directions are narrowed before AutoRotation is switched on, so the device can turn along
        // the ordered axis only.
        AllowTurning(m_orderedScreenOrientation, m_autoRotation);
        if (m_autoRotation) engine::setScreenOrientation(Orientation::AutoRotation);
    }
    PrevScreenOrientation = std::exchange(m_lastScreenOrientation, now);
    m_frameScreenOrientation = -1;
    return ScreenOrientationChanged;
}

unsigned DisplayDeviceManager::CheckDeviceDirection() {
    const engine::DeviceOrientation now = screen().deviceOrientation;
    // Unknown tells nothing and doesn't replace the last known direction.
    if (now == engine::DeviceOrientation::Unknown || now == m_lastDeviceOrientation) return None;
    PrevDeviceOrientation = std::exchange(m_lastDeviceOrientation, now);
    return DeviceOrientationChanged | (ScreenSize::IsInOutDirection(now) ? DeviceOrientationFaced : None);
}

unsigned DisplayDeviceManager::CheckDeviceStates() {
    const float dpi = DisplayDPI();
    const ScreenSize display = NativeResolution();
    // The exchange stores the new value while comparing, so each change is reported once.
    unsigned flags = std::exchange(m_lastDPI, dpi) == dpi ? None : DisplayEnvironmemtChanged;
    if (std::exchange(m_lastDisplayResolution, display) != display) flags |= DisplayAspectChanged;
    return flags;
}

void DisplayDeviceManager::OnFocus(bool focused) {
    // Before both are set, StartUp may still be filling in these values.
    if (focused && m_stable && m_settingsFinished) ResetDeviceStates(false);
}
void DisplayDeviceManager::ResetDeviceStates(bool forceCheckResolution) {
    // Forgetting the last direction makes the next update report it afresh, even if the device
    // wasn't turned.
    m_lastDeviceOrientation = engine::DeviceOrientation::Unknown;
    // An empty size differs from the real one, so the next check either reports a change or orders
    // the wanted size again.
    if (forceCheckResolution) m_lastScreenResolution = {};
}

// Frame rates

static FrameRate Kept(int frameRate, int vSync, int lowest) {
    const int highest = DisplayDeviceManager::ScreenRefreshRate();
    // A rate below 1 becomes -1. The inner max keeps the bounds in order, as std::clamp requires:
    // a lowest rate of 30 on a 24 Hz screen gives 30.
    return {frameRate < 1 ? -1 : std::clamp(frameRate, lowest, std::max(lowest, highest)), std::clamp(vSync, 0, 10)};
}
void DisplayDeviceManager::DefineFrameQuality(eFrameQuality target, int frameRate, int vSync) {
    if (!IsDefinedType(target)) return;
    FrameRate rate = Kept(frameRate, vSync, LOWEST_FPS);
    // Kept has turned the 0 into -1; with vSync on, the 0 asked for is put back.
    if (frameRate == 0 && rate.vSync > 0) rate.frameRate = 0;
    m_frames[target] = rate;
}
FrameRate DisplayDeviceManager::GetFrameQuality(eFrameQuality quality) const {
    const auto known = m_frames.find(quality);
    return known == m_frames.end() ? FrameRate() : known->second;
}
void DisplayDeviceManager::SetFrameQuality(eFrameQuality quality, bool forced) {
    if (!m_systemStarted || !m_frames.contains(quality)) return;
    // Remembered even when a fixed rate holds and the call returns below.
    if (IsDefinedType(quality)) m_definedFrameQuality = quality;
    const bool held = m_currentFrameQuality == eFrameQuality::Fixed && quality != eFrameQuality::Fixed;
    // Fixed gives way only to a forced call; SetFrameRateForced itself passes, as it asks for
    // Fixed.
    if (held && !forced) return;
    SetFrameRate(m_frames[quality]);
    m_currentFrameQuality = quality;
}
void DisplayDeviceManager::SetFrameRateForced(int frameRate, int vSync) {
    constexpr int kLowest = 10;
    // Uses its own lower limit of 10 in place of LOWEST_FPS.
    m_frames[eFrameQuality::Fixed] = Kept(frameRate, vSync, kLowest);
    SetFrameQuality(eFrameQuality::Fixed);
}
void DisplayDeviceManager::SetFrameRate(FrameRate rate) {
    screen().vSyncCount = rate.vSync;
    screen().targetFrameRate = rate.frameRate;
}

// Saved settings

static constexpr std::string_view PLAYERPREFS_ID_VERSION = "ResolutionVersion";
// Filled with the version and the display's size: version 3 on 1920x1080 gives
// "3.ScreenWidth1920x1080". A size saved for one display is therefore not read on another, while
// the quality's key holds the version only.
static constexpr std::string_view PLAYERPREFS_ID_PREFIX_SCREEN_WIDTH = "{0}.ScreenWidth{1}x{2}";
static constexpr std::string_view PLAYERPREFS_ID_PREFIX_SCREEN_HEIGHT = "{0}.ScreenHeight{1}x{2}";
static constexpr std::string_view PLAYERPREFS_ID_PREFIX_QUALITY = "{0}.ResolutionQuality";

static std::string Key(std::string_view pattern, int version) {
    const ScreenSize& display = DisplayDeviceManager::DisplayResolution;
    return *Format(pattern, version, display.width, display.height);
}
void DisplayDeviceManager::SaveSettings() const {
    const ScreenSize now = ScreenResolution();
    preferences().set(PLAYERPREFS_ID_VERSION, m_version);
    preferences().set(Key(PLAYERPREFS_ID_PREFIX_SCREEN_WIDTH, m_version), now.width);
    preferences().set(Key(PLAYERPREFS_ID_PREFIX_SCREEN_HEIGHT, m_version), now.height);
    preferences().set(Key(PLAYERPREFS_ID_PREFIX_QUALITY, m_version), static_cast<int>(GetResolutionQuality(now)));
    preferences().save();
}
DisplayDeviceManager::SavedResolution DisplayDeviceManager::LoadSettings() const {
    // Settings saved under another version are ignored as a whole.
    if (GetSavedVersion() != m_version) return {};
    const auto read = [&](std::string_view pattern) { return preferences().get(Key(pattern, m_version), 0); };
    SavedResolution saved{.quality = static_cast<eResolutionQuality>(read(PLAYERPREFS_ID_PREFIX_QUALITY))};
    if (saved.quality == eResolutionQuality::Unknown) return saved;
    const ScreenSize size{read(PLAYERPREFS_ID_PREFIX_SCREEN_WIDTH), read(PLAYERPREFS_ID_PREFIX_SCREEN_HEIGHT)};
    // The quality can come back without a size, so callers must look at both.
    if (size.Valid()) saved.size = size;
    return saved;
}
void DisplayDeviceManager::ClearSavedSettings() {
    // The other entries stay, but LoadSettings skips them: the saved version now reads as 0, while
    // Initialize makes m_version at least 1.
    preferences().remove(PLAYERPREFS_ID_VERSION);
}
int DisplayDeviceManager::GetSavedVersion() {
    return preferences().get(PLAYERPREFS_ID_VERSION, 0);
}

}  // namespace game
