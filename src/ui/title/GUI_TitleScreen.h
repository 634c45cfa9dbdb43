// The first screen that players see: the title's film, and below it the progress of the start.
//     GUI_TitleScreen::SetProgress(eLoadingCategory::PATCH, 0.5f, "Patching...");
// Raising UI_TITLE_LOADING_PROGRESS does the same.
#pragma once
#include <array>

#include "core/text/JsonRecord.h"
#include "events/UIEvents.h"
#include "ui/system/WindowDisplay.h"

namespace game {

struct SeasonalTimeSchedule {  // another title film for some weeks
    std::string VideoName;
    float YPos = 0;  // vertical position of the logo
    DateTime StartTime, EndTime;
    JSON_RECORD(VideoName, YPos, StartTime, EndTime)
};
struct SeasonalTimes : std::vector<SeasonalTimeSchedule> {};
bool readSetting(SeasonalTimes& times, std::string_view text);

class GUI_TitleScreen final : public WindowDisplay {
public:
    Bound<ProgressBar> m_prgProcess{"m_prgProcess"};
    Bound<Label> m_lblProcess{"m_lblProcess"}, lbl_client_version{"lbl_client_version"};
    Bound<Label> m_lblCopyright{"m_lblCopyright"};
    Bound<TextureWidget> m_texVideo{"m_texVideo"};
    Bound<SceneObject> m_goLogo{"m_goLogo"};
    Setting<SeasonalTimes> m_SeasonalTime{"m_SeasonalTime"};

    static void SetProgress(eLoadingCategory category, float percent, std::string_view log);
    static bool IsPrepared() { return !s_prepareVideo; }  // the film is ready, or the start goes on without it

    eLoadingCategory Category() const { return m_category; }  // of the last report
    const std::string& LastLog() const { return m_lastLog; }
    float GetProgressTotal() const;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnLoop() override;
    void OnClosed(bool forced) override;

private:
    void ShowProgress();
    static constexpr std::array kWeights = {0.0f, 0.1f, 0.1f, 0.2f, 0.2f, 0.15f, 0.15f, 0.1f};  // by category

    void OnProgress(const UI_TITLE_LOADING_PROGRESS& report);
    void RefreshProgress();
    void RefreshVersionInfo();
    void ShowElements(bool show);
    void PrepareVideo();
    Routine ProcPrepareVideo();

    static inline Ref<Texture> s_videoTexture;
    static inline RoutineHandle s_prepareVideo;

    std::array<float, kWeights.size()> m_percentages{};
    eLoadingCategory m_category = eLoadingCategory::_First;
    std::string m_lastLog;
    bool m_needUpdate = false;
    bool m_endMovieLoad = false;  // the film is ready; until then the progress bar stands still
};

}  // namespace game
