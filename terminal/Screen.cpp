#include "terminal/Screen.h"

#include <algorithm>
#include <cctype>
#include <functional>

#include "core/Windows.h"
#include "core/jobs/Held.h"
#include "data/shown/LocalizedText.h"
#include "engine/Camera.h"
#include "engine/Device.h"
#include "engine/Timer.h"
#include "engine/Touch.h"
#include "engine/Tween.h"
#include "model/missions/MissionGuideManager.h"
#include "model/missions/MissionGuideStep.h"
#include "terminal/Draft.h"
#include "terminal/Reader.h"
#include "terminal/Texts.h"
#include "terminal/windows/MainScreen.h"
#include "terminal/windows/Tellers.h"
#include "terminal/words/PlainWords.h"
#include "terminal/words/Said.h"
#include "terminal/world/World.h"
#include "ui/buttons/UIButtonEx.h"
#include "ui/guides/GUI_ToolTip_Character.h"
#include "ui/guides/GUI_ToolTip_Character_Mini.h"
#include "ui/heroes/GUI_BarWindow.h"
#include "ui/heroes/GUI_GachaResultWindow.h"
#include "ui/hud/BillboardDisplay.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/messages/GUI_WaitingBlockScreen.h"
#include "ui/messages/MessageBox.h"
#include "ui/messages/MessageBoxDisplay.h"
#include "ui/missions/GUI_MissionGuide.h"
#include "ui/system/GUIDisplayBase.h"
#include "ui/system/GUIScene.h"
#include "ui/system/PopupDisplay.h"
#include "ui/tooltips/ToolTip.h"

namespace game {

std::vector<GUIDisplayBase*> OpenWindows() {
    std::vector<GUIDisplayBase*> windows;
    if (const GUIScene* const scene = GUIScene::Instance()) windows = scene->Displays();
    std::erase_if(windows, [](const GUIDisplayBase* window) { return !window->IsOpened(); });
    std::ranges::sort(windows, std::greater(), [](const GUIDisplayBase* window) {
        return std::pair(window->CurrentDisplayPanelDepth(), window->InstanceID());
    });
    return windows;
}
static SeenPart ReadAlert() {
    const Alert& alert = device().alerts.back();
    SeenPart part{
        .about = "phone", .title = OneLine(alert.title), .window = -1, .texts = {InOwnWriting(OneLine(alert.message))}};
    for (const Alert::Button& button : alert.buttons) {
        part.things.push_back({OneLine(button.text), button.text, [text = button.text] { return clickAlert(text); }});
    }
    return part;
}

// Ways out

void GoBack() {
    if (!device().alerts.empty()) return void(clickAlert(device().alerts.back().buttons.back().text));
    Util::CloseToolTip();
    const std::vector<GUIDisplayBase*> windows = OpenWindows();
    const auto* const drawn = windows.empty() ? nullptr : dynamic_cast<const GUI_GachaResultWindow*>(windows.front());
    if (drawn && drawn->btn_OK->object().active()) return drawn->btn_OK->click();  // the key would show all first
    keyPressed(Key::Escape);
}
// In some messages every button means yes, and only the back key means no. In the one about linking an account, the
// back key means to play on as a guest.
static void AddBack(const MessageBoxDisplay& question, const Thing& back, PartDraft& part) {
    const auto& answers = question.Message().buttonTitles;
    const auto isOnly = [&](const char* key) { return answers.size() == 1 && answers.front() == Util::Text(key); };
    const bool begins = isOnly("COMMON_SERVER_CHANGE_PRODUCE");  // a new commander; the title is that of a button
    if (begins) part.title = Said("A new commander");
    const bool isAnyYes = begins || question.Message().guiID == MessageBox::GUIID_CHECKBOX ||
                          isOnly("COMMON_UI_BUTTON_ITEM_USE") || isOnly("COMMON_UI_TEXT_008") ||  // "Sell"
                          question.Message().message == Util::Text("COMMON_LANGUAGE_SELECTION_CONFIRM");
    const bool isLogin = question.Message().messageID == MessageBoxDefine::MSGID_CONFIRMTOLINKORSHUTDOWN;
    if (!isAnyYes && !isLogin) return;  // one of its buttons means no
    part.things.push_back(back);
    if (!isAnyYes) part.things.back().name = Said("Play on as a guest");
}
// Some popups can't be closed by a button of their own, only by the phone's back key.
static void AddBack(const GUIDisplayBase& window, PartDraft& part) {
    const auto* const popup = dynamic_cast<const PopupDisplay*>(&window);
    if (!popup || !popup->UseAnyKeyInput() || Windows::IsOpen("GUI_TutorialCutscene")) return;
    const auto escape = [it = Ref<const GUIDisplayBase>(window)] {  // some close by themselves before the touch
        const bool isThere = it && it->IsOpened();
        if (isThere) GoBack();
        return isThere;
    };
    const Thing back{Said("Back"), "back", escape, &window.object()};
    if (const auto* const question = dynamic_cast<const MessageBoxDisplay*>(popup))
        return AddBack(*question, back, part);
    const auto closes = [](const Ref<Button>& button) { return button && button->object().active(); };
    const auto leaves = [](const Thing& thing) { return thing.name == Said("Close") || thing.name == Said("Back"); };
    if (std::ranges::any_of(popup->m_closeButtons, closes) || std::ranges::any_of(part.things, leaves)) return;
    const Ref<const GUI_GachaResultWindow> drawn = dynamic_cast<const GUI_GachaResultWindow*>(popup);
    if (!drawn) return part.things.push_back(back);
    if (drawn->btn_OK->object().active()) return;
    const auto showAll = [drawn, escape] { return drawn && (drawn->btn_OK->object().active() || escape()); };
    part.things.push_back({Said("Show all at once"), "showAll", showAll, &window.object(), Extra::ShowAll});
}
// Where nothing else can be touched, the player may touch the screen. While he looks at a hero alone, that brings the
// buttons back.
static void AddTouch(const GUIDisplayBase& window, PartDraft& part) {
    if (!part.things.empty() || !part.rows.empty() || !window.UseAnyTouchInput()) return;
    const bool hidesButtons = Is<GUI_BarWindow>(window);
    part.things.push_back({Said(hidesButtons ? "Touch the screen: its buttons come back" : "Touch the screen"), "touch",
                           [] {
                               touchDown(0, screenSize() / 2.0f);
                               delayedCall(0.05, [] { touchUp(0); }).clock(TimeKind::Real);  // a battle may be paused
                               return true;
                           },
                           &window.object(), Extra::TouchScreen});
}
// All tabs look disabled except the chosen one.
static void TellChosenTabs(PartDraft& part) {
    const auto tabOf = [](const Thing& thing) -> const UIButtonEx* {
        const auto* const button = thing.object->get<UIButtonEx>();
        const std::string& name = thing.object->name;
        const bool isNumbered = !name.empty() && std::isdigit(static_cast<unsigned char>(name.back()));
        return isNumbered && button && button->allowOnClickEventWhenDisabled ? button : nullptr;
    };
    const auto group = [](const Thing& thing) { return thing.object->name.substr(0, thing.object->name.size() - 1); };
    for (Thing& thing : part.things) {
        const auto* const tab = tabOf(thing);
        const auto isOther = [&](const Thing& other) {
            const auto* const button = tabOf(other);
            return button && !button->isEnabled() && group(other) == group(thing);
        };
        if (tab && tab->isEnabled() && std::ranges::any_of(part.things, isOther)) MarkChosen(thing);
    }
}

// Windows

enum class Role {
    Window,
    Unasked,  // opens by itself, maybe below another; once that is gone, the main screen's menus lie above this one
    TitleBar,
    Aside,    // read together with another window, or only effects
    News,     // disappears by itself, as do the next three
    Poster,   // comes again and again
    Speaker,  // the same, with a face that shows who speaks
    Hint      // explains what the player has touched
};
static Role RoleOf(const GUIDisplayBase& window) {
    using enum Role;
    static constexpr struct {
        Role role;
        std::string_view windows[7];
    } kRoles[] = {{Unasked,
                   {"GUI_CommandLVPopup", "GUI_CommanderLevelup", "GUI_CommanderRankup", "GUI_DirectOfficerWindow",
                    "GUI_FirstKill", "GUI_HonerLevelupWindow"}},
                  {TitleBar, {"GUI_WindowTitleMenuBar"}},
                  {Aside,
                   {"GUI_AlertBgScreen", "GUI_ResourceDirector", "GUI_RewardItemDirector", "GUI_SniperHeadupWindow",
                    "GUI_TitleScreen", "GUI_ToolTip_Character", "GUI_WindowChattingBar"}},
                  {News,
                   {"GUI_GuildLoginToastMessageGadget", "GUI_ShopToastMessageGadget", "GUI_ToastMessageGadget",
                    "GUI_ToastMessageItem", "GUI_ToastMessageNanoActive"}},
                  {Poster, {"GUI_RollingSystemMessageGadget"}},
                  {Speaker, {"GUI_ToolTip_Character_Mini"}},
                  {Hint, {"GUI_DetailInfoToolTip", "GUI_LockToolTip", "GUI_SkillToolTip", "GUI_ToolTip"}}};
    if (Is<BillboardDisplay>(window)) return Aside;
    for (const auto& [role, windows] : kRoles) {
        if (std::ranges::count(windows, window.classInfo().name) > 0) return role;
    }
    return Window;
}

static std::string TextsOf(const GUIDisplayBase& window) {
    std::string all;
    for (const Draft::Text& text : ReadWindow(window).texts) Append(all, text.words, " | ");
    return all;
}
static std::string LineOf(const GUIDisplayBase& speaker) {
    const auto& tip = dynamic_cast<const GUI_ToolTip_Character_Mini&>(speaker);
    const std::string line = TextsOf(tip), who = Said(PlainWords(tip.speaker.spr_Character->spriteName));
    return line.empty() || who.empty() ? line : who + ": " + line;
}
static std::string HintOf(const GUIDisplayBase& tip) {
    const std::string title = ReadWindow(tip).title;
    std::string text = title == Said(PlainWords(tip.classInfo().name)) ? "" : title;
    Append(text, TextsOf(tip), " | ");
    return text;
}
static void Put(std::string text, std::vector<std::string>& into) {
    if (!text.empty()) into.push_back(std::move(text));
}

static void AddTitleBar(const GUIDisplayBase& window, TitleBar& bar, PartDraft& part) {
    if (!Is<IUseWindowTitleMenuBar>(window) && !Is<IUseWindowTitleMenuBarBuildingInfo>(window))
        return;  // the bar belongs to a window below, under a film for example
    if (!bar.title.empty()) part.title = bar.title;
    const bool isMarket = window.classInfo().name == "GUI_MarketWindow";  // the player can pay with all of it there
    part.Tell(isMarket ? Said("You have:") + " " + Possessions() : bar.purse);
    std::ranges::move(bar.things, std::back_inserter(part.things));
}
static bool AddWindow(const GUIDisplayBase& window, TitleBar& bar, Seen& seen) {  // false: the windows below count, too
    PartDraft part = ReadWindow(window);
    if (RoleOf(window) == Role::Unasked && std::exchange(seen.isMainScreen, false))
        std::erase_if(seen.parts, [](const SeenPart& shown) { return shown.about != "window"; });
    const bool isEmpty = part.things.empty() && part.rows.empty() && bar.things.empty();
    if (seen.isMainScreen || (isEmpty && !window.DisplayBlocker() && !window.UseAnyTouchInput())) return false;
    if (Is<MessageBoxDisplay>(window)) seen.isBlocked = false;  // it can be answered all the same
    AddTitleBar(window, bar, part);
    // Offers in a tip come and go. They stand last, so that the other things keep their numbers.
    std::ranges::stable_partition(part.things,
                                  [](const Thing& thing) { return !thing.object->getAbove<GUI_ToolTip_Character>(); });
    AddBack(window, part);
    AddTouch(window, part);
    TellEmptyList(window, part);
    TellMore(window, part);
    TellChosenTabs(part);
    seen.isPlaying |= part.isPlaying;
    seen.isFilling = part.isFilling;
    seen.isTyping = part.isTyping || part.isFilling;
    std::ranges::move(part.news, std::back_inserter(seen.news));
    seen.parts.push_back(std::move(part).Finished());
    seen.isBlocked |= seen.parts.back().IsEmpty();  // an empty window only covers another
    return true;
}
static Seen ReadAll() {
    Seen seen;
    if (!device().alerts.empty()) return seen.parts.push_back(ReadAlert()), seen;
    seen.isPlaying = Held::Is(Hold::Touches);
    TitleBar bar;
    for (const GUIDisplayBase* const window : OpenWindows()) {
        seen.isBlocked |= Is<GUI_WaitingBlockScreen>(*window);
        Put(LineByBarrack(*window), seen.posters);
        switch (RoleOf(*window)) {
            case Role::TitleBar:
                bar = ReadTitleBar(*window);
                break;
            case Role::News:
                Put(TextsOf(*window), seen.news);
                break;
            case Role::Poster:
                Put(TextsOf(*window), seen.posters);
                break;
            case Role::Speaker:
                Put(LineOf(*window), seen.posters);
                break;
            case Role::Hint:
                Put(HintOf(*window), seen.news);
                break;
            case Role::Aside:
                break;
            case Role::Unasked:
            case Role::Window:
                if (IsOfMainScreen(*window))
                    AddMainBar(*window, seen);
                else if (AddWindow(*window, bar, seen))
                    return seen;
        }
    }
    if (!seen.isMainScreen) return seen;
    SortMainBars(seen);
    AddWorld(seen);
    return seen;
}

// Marks what the hand of a mission's guide points at. Not in the base, where the hand comes and goes by itself: that
// would look like the answer to a touch.
static void MarkGuided(Seen& seen) {
    const GUIScene* const scene = GUIScene::Instance();
    const auto* const guide = scene ? scene->GetDisplay<GUI_MissionGuide>() : nullptr;
    const MissionGuideStep* const step = MissionGuideManager::CurrentStep();
    if (!guide || !guide->IsOpened() || !guide->FocusRoot->active() || !step) return;
    const SceneObject* const target = step->GetTargetInput(true);
    for (SeenPart& part : seen.parts) {
        if (part.about != "orders" && part.about != "window") continue;
        for (Thing& thing : part.things) {
            if (target && thing.object == target) thing.name += " | " + Said("for your mission");
        }
    }
}
Seen LookAround() {
    Seen seen = ReadAll();
    MarkGuided(seen);
    return seen;
}

}  // namespace game
