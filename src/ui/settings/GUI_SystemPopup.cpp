/*
 * Shows settings on one tab and notifications on the other. Each row of settings points to an
 * entry of kSettings, whose functions read and change the value, so Block can draw and operate a
 * row without knowing what it sets. A click there goes through OnChoose to the entry, and then the
 * visible rows are drawn again. Notifications live in the player's PushOptionContainer instead: a
 * click asks it for a change, and the rows are built from its list.
 */
#include "ui/settings/GUI_SystemPopup.h"

#include <algorithm>

#include "core/Enums.h"
#include "core/content/Defines.h"
#include "data/local/LocalData.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_NOTIFICATION_INFO.h"
#include "engine/Named.h"
#include "events/GameEvent.h"
#include "model/User.h"
#include "model/player/PushOptionContainer.h"
#include "platform/device/DisplayDeviceManager.h"
#include "world/graphics/GraphicSetting.h"
#include "world/sound/SoundManager.h"

namespace game {

using Setting = GUI_SystemPopup::Setting;

static DisplayDeviceManager& Display() {
    return DisplayDeviceManager::Instance();
}
// Button 0 stands for Low and the next ones for the values after it, so the enum has to continue
// from Low without gaps, in the order of the buttons.
static eResolutionQuality ResolutionOf(int choice) {
    return static_cast<eResolutionQuality>(static_cast<int>(eResolutionQuality::Low) + choice);
}
static eFrameQuality FramesOf(int choice) {
    return static_cast<eFrameQuality>(static_cast<int>(eFrameQuality::SlowDefined) + choice);
}
// Returns the stored value itself, so that the same function serves for reading and for switching.
// The choice must be from 0 to 3, which the last entry of kSettings ensures with its four choices;
// another question needs a pointer here and a higher count there.
static CacheValue<bool>& SparedQuestion(int choice) {
    static CacheValue<bool>* const kQuestions[] = {&LocalData::NotUse_AccelerationList, &LocalData::NotUse_ShopCheckBox,
                                                   &LocalData::NotUse_GoldUsePopup,
                                                   &LocalData::NotUse_ResourceUsePopup};
    return *kQuestions[choice];
}

// The rows appear in this order. An entry without isOffered offers all its choices, and one
// without volume gets no slider. Entries with a single choice are switches, so their functions
// ignore the number and turn the stored value around.
static constexpr Setting kSettings[] = {
    {.title = "COMMON_UI_SETTING_BGM",
     .choices = 1,
     .isOn = [](int) { return !LocalData::Sound_MuteBGM; },
     .choose = [](int) { LocalData::Sound_MuteBGM = !LocalData::Sound_MuteBGM; },
     .volume = [] { return LocalData::Sound_BGMVolume.Value(); },
     .setVolume =
         [](float volume) {
             // Stored so that the row can read it back, and passed on so that the sound follows
             // the slider.
             LocalData::Sound_BGMVolume = volume;
             SoundManager::UpdateBGMVolume(volume);
         }},
    {.title = "COMMON_UI_SETTING_SFX",
     .choices = 1,
     .isOn = [](int) { return !LocalData::Sound_MuteSFX; },
     .choose = [](int) { LocalData::Sound_MuteSFX = !LocalData::Sound_MuteSFX; },
     .volume = [] { return LocalData::Sound_SFXVolume.Value(); },
     .setVolume =
         [](float volume) {
             LocalData::Sound_SFXVolume = volume;
             SoundManager::UpdateSFXVolume(volume);
         }},
    {.title = "COMMON_GRAPHIC_QUALITY_TITLE",
     .choices = 3,
     .isOn = [](int choice) { return static_cast<int>(LocalData::Graphic_Quality.Value()) == choice; },
     .choose =
         [](int choice) {
             const auto quality = static_cast<EnumGraphicQuality>(choice);
             // Choosing the current quality again ends here, which spares setting the graphic
             // level anew.
             if (quality == LocalData::Graphic_Quality) return;
             LocalData::Graphic_Quality = quality;
             GraphicSetting::SetGraphicLevel(quality);
         }},
    {.title = "COMMON_RESOLUTION_QUALITY_TITLE",
     .choices = 3,
     .isOn =
         [](int choice) {
             // Asks the display for its present resolution and turns that back into a quality, so
             // the mark follows what is in use rather than the last click.
             return Display().GetResolutionQuality(Display().ScreenResolution()) == ResolutionOf(choice);
         },
     .choose = [](int choice) { Display().SetScreenResolution(ResolutionOf(choice), EnumSaveResolution::WhenChanged); },
     .isOffered = [](int choice) { return Display().ResolutionList().contains(ResolutionOf(choice)); }},
    {.title = "COMMON_OPTION_FRAME_TITLE",
     .choices = 3,
     .isOn = [](int choice) { return LocalData::FrameQuality == FramesOf(choice); },
     .choose =
         [](int choice) {
             LocalData::FrameQuality = FramesOf(choice);
             Display().SetFrameQuality(FramesOf(choice));
         },
     .isOffered = [](int choice) { return Display().FramePerformanceList().contains(FramesOf(choice)); }},
    {.title = "COMMON_OPTION_ET_TITLE",  // keeps the main menu while the camera moves
     .choices = 1,
     .isOn = [](int) { return !LocalData::Fixed_UI; },
     .choose = [](int) { LocalData::Fixed_UI = !LocalData::Fixed_UI; }},
    {.title = "COMMON_UI_SETTING_RECHECK_TITLE",
     .choices = 4,
     .isOn = [](int choice) { return SparedQuestion(choice).Value(); },
     .choose = [](int choice) { SparedQuestion(choice) = !SparedQuestion(choice); }},
};

void GUI_SystemPopup::OnBuilt() {
    using Me = GUI_SystemPopup;
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_PUSHOPTION});
    tabs.Bind(this, &Me::OnTab);
    BindSheetEvent(m_sheetSystemList, eSheetEvent::ItemNotify, &Me::OnChoose);
    BindSheetEvent(m_sheetPushList, eSheetEvent::ItemClicked, &Me::OnClickNotice);
}
void GUI_SystemPopup::OnTab(int) {
    ShowAll();
    // Both lists return to their top, so neither tab keeps an old scroll position.
    for (UISheet* const sheet : {&*m_sheetSystemList, &*m_sheetPushList}) sheet->SetViewPositionToItemAt(0);
}
void GUI_SystemPopup::ShowAll() {
    // Tab 1 holds the notifications; any other selection shows the settings.
    if (tabs.Selected() == 1) return ShowNotices();
    std::vector<const Setting*> rows;
    // The rows are only pointers. They stay valid because kSettings lives as long as the program.
    for (const Setting& setting : kSettings) rows.push_back(&setting);
    m_sheetSystemList->SetItems<Block>(std::move(rows));
}

void GUI_SystemPopup::Block::OnInitialized() {
    // Each button reports its own index, which OnChoose receives as the choice.
    for (int i = 0; i < kChoices; ++i) NotifyOnClick(choices[static_cast<std::size_t>(i)].button, i);
    m_prgVolume->onChange.add({this, &Block::OnVolume});
}
void GUI_SystemPopup::Block::OnUpdatedBlock(const Setting* const& setting) {
    m_lblTitle->text = Util::Text(setting->title);
    for (int i = 0; i < kChoices; ++i) {
        const Choice& choice = choices[static_cast<std::size_t>(i)];
        // The count is tested before the entry's functions are called, since some of them, like
        // SparedQuestion, use the choice as an index. With three choices of which the second is
        // not offered, buttons 0 and 2 remain.
        Show(choice.button, i < setting->choices && (!setting->isOffered || setting->isOffered(i)));
        choice.mark->setActive(i < setting->choices && setting->isOn(i));
    }
    Show(m_prgVolume, setting->volume != nullptr);
    if (setting->volume) m_prgVolume->value.set(setting->volume());
}
void GUI_SystemPopup::Block::OnVolume() {
    const auto* const row = GetItemData();
    // Blocks have a slider even if their setting has no volume, and there may be no row yet, so
    // both are checked before the call.
    if (!row || !(*row)->setVolume) return;
    (*row)->setVolume(m_prgVolume->value);
    SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_SLIDER);
}
void GUI_SystemPopup::OnChoose(const Setting* const& setting, int choice) {
    SoundManager::Play_SFX(kClickSound);
    setting->choose(choice);
    // A new choice can change two marks: going from button 0 to button 2 clears one and sets the
    // other.
    m_sheetSystemList->UpdateItemsInViewport();
}

// Notifications

void GUI_SystemPopup::ShowNotices() {
    const auto& wanted = User::PushOptionContainer().GetPushOptionList();
    const auto wants = [&](int option) { return std::ranges::find(wanted, option) != wanted.end(); };
    std::vector<Notice> rows;
    for (const auto& row : COMMON_NOTIFICATION_INFO::Instance().GetOPTION()) {
        const int option = static_cast<int>(row.OPTION);
        // PUSH_OPTION_ALL in the player's list turns on all rows, even if it is the only entry
        // there.
        rows.push_back({option, wants(PushOptionContainer::PUSH_OPTION_ALL) || wants(option)});
    }
    m_sheetPushList->ShowItems<NoticeBlock>(std::move(rows), &Notice::option);
}
void GUI_SystemPopup::NoticeBlock::OnUpdatedBlock(const Notice& notice) {
    constexpr int kNamed = 9;  // newer options have no texts yet
    const std::string key = "COMMON_UI_SETTING_PUSH_ALL_OPTION_" + std::to_string(notice.option);
    // Option 3 reads COMMON_UI_SETTING_PUSH_ALL_OPTION_3_TITLE, while option 10 gets an empty
    // title and explanation but still shows its mark.
    title->text = notice.option <= kNamed ? Util::Text(key + "_TITLE") : "";
    explain->text = notice.option <= kNamed ? Util::Text(key + "_DESC") : "";
    mark->setActive(notice.isOn);
}
void GUI_SystemPopup::OnClickNotice(const Notice& notice) {
    // Asks for the opposite of what the row showed. The mark is not touched here; it changes when
    // the rows are built again from the container.
    User::PushOptionContainer().ChangePushOption(notice.option, !notice.isOn);
}

static const Named<GUI_SystemPopup> s_named;

}  // namespace game
