/*
 * Plays the title's film and shows the weighted progress of the start. Opening the screen runs
 * ProcPrepareVideo, which waits for the film or gives up after a while, then resets the progress
 * and reveals the bar. Reports reach OnProgress through SetProgress or the game event; it keeps
 * the highest value of each category, and OnLoop moves the bar towards the total. m_endMovieLoad
 * holds the bar back until the routine is done, and OnClosed stops the routine and frees the
 * film's texture.
 */
#include "ui/title/GUI_TitleScreen.h"

#include <cmath>

#include "core/text/Format.h"
#include "data/settings/NBuildSettings.h"
#include "engine/Clock.h"
#include "engine/Frame.h"
#include "engine/Named.h"
#include "ui/controls/TerritorySeasonUI.h"
#include "ui/system/GUIScene.h"
#include "ui/video/VideoManager.h"

namespace game {

// Text that can't be read leaves the old schedule in place and returns false.
bool readSetting(SeasonalTimes& times, std::string_view text) {
    const auto read = Util::JsonToObject<std::vector<SeasonalTimeSchedule>>(text);
    if (read) times.assign(read->begin(), read->end());
    return read.has_value();
}

// Does nothing while there is no scene or no title screen, so the loading code needn't check for
// either.
void GUI_TitleScreen::SetProgress(eLoadingCategory category, float percent, std::string_view log) {
    const GUIScene* const scene = GUIScene::Instance();
    auto* const title = scene ? scene->GetDisplay<GUI_TitleScreen>() : nullptr;
    if (title) title->OnProgress({category, percent, std::string(log)});
}

void GUI_TitleScreen::OnBuilt() {
    using Me = GUI_TitleScreen;
    Draws(&Me::ShowProgress);
    ReceiveGameEvent(&Me::OnProgress);
    ShowElements(false);
}
void GUI_TitleScreen::OnOpened(const Param&) {
    if (!s_prepareVideo) s_prepareVideo = run(ProcPrepareVideo());
}
void GUI_TitleScreen::OnClosed(bool) {
    // The order matters: the routine stops before it can use the texture again, and player and
    // widget let go of the texture before it is destroyed.
    s_prepareVideo.stop();
    VideoManager::Instance().Stop(false);
    m_texVideo->texture = nullptr;
    if (s_videoTexture) destroy(*s_videoTexture);
    m_endMovieLoad = false;
}
void GUI_TitleScreen::ShowProgress() {
    if (m_endMovieLoad) RefreshProgress();
}
void GUI_TitleScreen::OnLoop() {
    if (m_endMovieLoad && m_needUpdate) RefreshProgress();
}

void GUI_TitleScreen::OnProgress(const UI_TITLE_LOADING_PROGRESS& report) {
    m_lastLog = report.log;
    m_category = report.category;
    const auto index = static_cast<std::size_t>(report.category);
    const float percent = clamp01(report.percent);
    // A category without a weight is still remembered as the latest one but doesn't move the bar.
    if (index < m_percentages.size() && percent > m_percentages[index]) {  // progress never goes back
        m_percentages[index] = percent;
        m_needUpdate = true;
    }
    RefreshVersionInfo();
}
// The weights add up to 1. With categories 1 and 2 complete and 3 half done, the total is 0.1 +
// 0.1 + 0.2 * 0.5 = 0.3. Category 0 weighs nothing.
float GUI_TitleScreen::GetProgressTotal() const {
    float total = 0;
    for (std::size_t i = 0; i < kWeights.size(); ++i) total += kWeights[i] * m_percentages[i];
    return clamp01(total);
}
void GUI_TitleScreen::RefreshProgress() {
    const float total = GetProgressTotal();
    // Covers a part of the remaining distance in each frame: at 60 frames per second a third of
    // it, so from 0 towards 0.6 the bar first moves to 0.2.
    const float shown = lerp(m_prgProcess->value, total, static_cast<float>(frame().delta) * 20);
    m_prgProcess->value = shown;
    m_lblProcess->text = std::to_string(std::lround(shown * 100)) + " %";
    // Keeps OnLoop drawing until the bar has reached the total.
    m_needUpdate = total != shown;
}
void GUI_TitleScreen::RefreshVersionInfo() {
    const auto& build = NBuildSettings::Instance().GetApplier<BS_PlayerSettings>();
    lbl_client_version->text =
        *Format("Ver {0}.{1}.{2}", build.majorVersion, build.bundleVersion, build.android.bundleVersionCode);
}
void GUI_TitleScreen::ShowElements(bool show) {
    for (Widget* const label : {m_lblProcess.get(), lbl_client_version.get(), m_lblCopyright.get()}) {
        label->object().setActive(show);
    }
    m_prgProcess->object().setActive(show);
}

void GUI_TitleScreen::PrepareVideo() {
    // The screen owns this texture until OnClosed destroys it.
    s_videoTexture = new Texture;
    s_videoTexture->width = static_cast<int>(screenSize().x);
    s_videoTexture->height = static_cast<int>(screenSize().y);
    std::string name = "movie_title";
    if (!m_SeasonalTime->empty()) {
        const DateTime now = std::chrono::floor<std::chrono::seconds>(FromUnixMS(wallClock()));
        float height = 0;
        for (const SeasonalTimeSchedule& season : *m_SeasonalTime.operator->()) {
            // Both ends belong to the season, and the first one that fits wins. As the time is cut
            // to whole seconds, a season that ends at 12:00:00 still counts at 12:00:00.7. If none
            // fits, the usual film plays and the logo goes to height 0.
            if (now < season.StartTime || now > season.EndTime) continue;
            name = season.VideoName;
            height = season.YPos;
            break;
        }
        m_goLogo->localPosition.y = height;
    }
    VideoManager::Instance().Play(
        {.Filename = name, .Loop = true, .TargetTexture = s_videoTexture, .AspectRatio = VideoAspect::FitOutside});
}
Routine GUI_TitleScreen::ProcPrepareVideo() {
    PrepareVideo();
    const double end = frame().realTime + VideoManager::kPatience;  // then the start goes on without the film
    while (!VideoManager::Instance().IsPrepared() && frame().realTime < end) co_await nextFrame();
    co_await nextFrame();
    // An empty handle makes IsPrepared true. Nothing below waits, so the rest of the setup runs in
    // the same step.
    s_prepareVideo = {};
    m_prgProcess->value = 0;
    m_percentages = {};  // drops progress that was reported before
    // Stays empty until the next report, when OnProgress fills it in.
    lbl_client_version->text = "";
    m_texVideo->texture = s_videoTexture;
    m_goLogo->setActive(true);
    ShowElements(true);
    for (auto* const pictures : object().getAll<TerritorySeasonUI>(true)) pictures->TitlescrrenUpdater();
    m_endMovieLoad = true;
}

static const Named<GUI_TitleScreen> s_named;

}  // namespace game
