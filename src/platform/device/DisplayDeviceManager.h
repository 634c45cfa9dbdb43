// Controls the phone's screen: resolution, orientation and frame rate. A change takes a few frames; onNotifyScreen
// reports it:
//     auto& display = DisplayDeviceManager::Instance();
//     display.SetScreenResolution(eResolutionQuality::Medium, EnumSaveResolution::WhenChanged);
//     display.onNotifyScreen.add({this, &Me::OnNotifyDisplay});  // void OnNotifyDisplay(unsigned eNotification)
// The start-up calls SetupFactoryData, a frame later Initialize, and then waits until Initialized() is true.
#pragma once
#include <map>

#include "core/Enums.h"
#include "core/TMonoSingleton.h"
#include "core/scene/ScreenSize.h"
#include "engine/Callable.h"

namespace game {

enum class eResolutionQuality { Unknown, Low, Medium, High, Custom, _Max, Default = High };
constexpr bool IsQualityType(eResolutionQuality quality) {  // one that a player can choose
    return quality >= eResolutionQuality::Low && quality <= eResolutionQuality::High;
}
constexpr bool IsDefinedType(eFrameQuality quality) {
    return quality >= eFrameQuality::SlowDefined && quality <= eFrameQuality::FastDefined;
}

enum class EnumSaveResolution { No, WhenChanged };

struct FrameRate {
    int frameRate = -1;  // -1: the platform's own
    int vSync = 0;
    bool operator==(const FrameRate&) const = default;
};

class DisplayDeviceManager final : public TMonoSingleton<DisplayDeviceManager> {
public:
    enum eNotification : unsigned {
        None = 0,
        ResolutionChanging = 1,
        ResolutionChanged = 2,
        ScreenOrientationChanging = 4,
        ScreenOrientationChanged = 8,
        DeviceOrientationChanged = 16,
        DeviceOrientationFaced = 32,  // the phone lies on its back or face
        DisplayAspectChanged = 64,
        DisplayEnvironmemtChanged = 128,
        Resolution = 3,
        ScreenOrientation = 12,
        DeviceOrientation = 48
    };
    static constexpr int LOWEST_SHORT_LENGTH = 480, LOWEST_LONG_LENGTH = 854, LOWEST_FPS = 20;
    static constexpr float LOWEST_DPI = 120;

    static inline ScreenSize FactoryResolution;  // what the windows were designed for
    static inline ScreenSize DisplayResolution;  // the display's native resolution
    static inline EnumAspectFit ConstraintFactory = EnumAspectFit::GrowOnly;
    static inline ScreenSize PrevScreenResolution;
    static inline engine::ScreenOrientation PrevScreenOrientation{};
    static inline engine::DeviceOrientation PrevDeviceOrientation{};

    engine::Event<void(unsigned)> onNotifyScreen;  // eNotification flags, in each frame in which something has changed

    // Set-up at the start.
    static bool SetupFactoryData(int width, int height, EnumAspectFit constraintFactory);
    void Initialize(int highestShortLength, int lowestShortLength, float lowestDPI, bool autoRotation, int version);
    void DefineFrameQuality(eFrameQuality target, int frameRate, int vSync);
    bool Initialized() const { return m_initialized; }

    // These return false if there is nothing to do: the size is invalid, or the screen has it already or is about to.
    bool SetScreenResolution(ScreenSize size, EnumSaveResolution save);
    bool SetScreenResolution(eResolutionQuality quality, EnumSaveResolution save);
    bool SetScreenResolutionByShortAxis(int length, EnumSaveResolution save);
    bool SetScreenResolutionByLongAxis(int length, EnumSaveResolution save);
    bool SetScreenOrientation(engine::ScreenOrientation orientation, bool autoRotation);
    bool ChangingScreenResolution() const { return m_frameScreenResolution >= 0; }
    bool ChangingScreenOrientation() const { return m_frameScreenOrientation >= 0; }
    const std::map<eResolutionQuality, ScreenSize>& ResolutionList() const { return m_resolutions; }
    eResolutionQuality GetResolutionQuality(const ScreenSize& size) const;  // Custom for one that isn't in the list

    // The player's presets for the frame rate. Fixed stays until another one is forced.
    void SetFrameQuality(eFrameQuality quality, bool forced = false);
    void RestoreDefinedFrameQuality() { SetFrameQuality(m_definedFrameQuality); }
    void SetFrameRateForced(int frameRate, int vSync);
    static void SetFrameRate(FrameRate rate);
    FrameRate GetFrameQuality(eFrameQuality quality) const;
    eFrameQuality CurrentFrameQuality() const { return m_currentFrameQuality; }
    const std::map<eFrameQuality, FrameRate>& FramePerformanceList() const { return m_frames; }

    // The resolution that the player chose, saved for this display and this version of the settings.
    struct SavedResolution {
        ScreenSize size;  // empty when nothing valid was saved
        eResolutionQuality quality = eResolutionQuality::Unknown;
    };
    void SaveSettings() const;
    SavedResolution LoadSettings() const;
    static void ClearSavedSettings();
    static int GetSavedVersion();  // 0 when nothing was saved

    static ScreenSize ScreenResolution();
    static float DisplayDPI();
    static int ScreenRefreshRate();
    static ScreenSize LogicalResolution();  // the units in which windows are laid out
    static bool ExistsSafeArea();
    static engine::Rect GetLogicalSafeArea();  // the whole screen if it has no safe area

    bool IsDisplayEnvironmentChanged() const { return m_startupDPI != DisplayDPI(); }
    void ResetDeviceStates(bool forceCheckResolution);  // makes the next frame report the states again

    void awake() override;
    void start() override;
    void update() override;

private:
    engine::Routine StartUp();
    void VerifySystemDefaultSettings();
    ScreenSize CalcResolutionByShortAxis(int length) const;
    void MakeRecommendedResolutionList();
    bool OrderResolution(ScreenSize size, EnumSaveResolution save, bool forced);
    bool OrderOrientation(engine::ScreenOrientation orientation, bool autoRotation, bool forced);
    unsigned CheckScreenResolution();
    unsigned CheckScreenOrientation();
    unsigned CheckDeviceDirection();
    unsigned CheckDeviceStates();
    void OnFocus(bool focused);
    void OnPause(bool paused) { OnFocus(!paused); }

    std::map<eResolutionQuality, ScreenSize> m_resolutions;
    std::map<eFrameQuality, FrameRate> m_frames;
    eFrameQuality m_currentFrameQuality = eFrameQuality::None, m_definedFrameQuality = eFrameQuality::None;

    int m_version = 0;
    int m_highestShortAxisLength = 0, m_lowestShortAxisLength = 0;  // limits of the recommended resolutions
    float m_lowestDPI = LOWEST_DPI;
    bool m_autoRotation = false;  // the screen may turn by 180 degrees
    bool m_systemStarted = false, m_settingsFinished = false, m_stable = false, m_initialized = false;

    // The frame in which the pending change was ordered; -1 without one.
    long m_frameScreenResolution = -1, m_frameScreenOrientation = -1;
    ScreenSize m_orderedScreenResolution, m_lastScreenResolution, m_lastDisplayResolution;
    engine::ScreenOrientation m_orderedScreenOrientation = engine::ScreenOrientation::AutoRotation;
    engine::ScreenOrientation m_lastScreenOrientation = engine::ScreenOrientation::AutoRotation;
    engine::DeviceOrientation m_lastDeviceOrientation = engine::DeviceOrientation::Unknown;
    float m_startupDPI = 0, m_lastDPI = 0;
    bool m_needToSaveScreenResolution = false;
};

}  // namespace game
