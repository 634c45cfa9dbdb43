#include <algorithm>
#include <cmath>

#include "core/text/Format.h"
#include "core/text/Text.h"
#include "data/shown/CategoryNames.h"
#include "data/shown/ContentLook.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_COMMANDER_INFO.h"
#include "data/tables/COMMON_COMMANDER_INSIGNIA_INFO.h"
#include "data/tables/COMMON_VIP_INFO.h"
#include "engine/Screen.h"
#include "model/User.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/guild/MyGuild.h"
#include "terminal/windows/Reading.h"
#include "terminal/words/PlainWords.h"
#include "terminal/words/Said.h"
#include "ui/player/GUI_CommanderHonorMainPopup.h"
#include "ui/player/GUI_CommanderInfoPopup.h"
#include "ui/player/GUI_CommanderPopup.h"
#include "ui/player/GUI_CommanderWindow.h"
#include "ui/player/GUI_TacticsPopups.h"
#include "ui/sheets/UISheet.h"
#include "world/alliances/GuildAllianceManager.h"

namespace game {

// The chosen one has a picture beside it.
static void TellPlan(const GUI_TacticsPresetPopup& window, SeenPart& part) {
    part.texts.push_back(
        Said("Five plans for your tactics' points. OK shows the chosen one; it counts once you use it."));
    for (Thing& thing : part.things) {
        for (std::size_t i = 0; i < GUI_TacticsPresetPopup::kSlots; ++i) {
            const bool isIt = thing.object == &window.arrayPresetBtns[i]->object() && window.marks[i]->active();
            if (isIt && !thing.name.ends_with(Mark("chosen"))) thing.name += Mark("chosen");
        }
    }
}

// Who is in no guild has none to look at.
static void HideGuild(SeenPart& part) {
    const std::string alone = OneLine(Util::Text("COMMON_UI_POPUP_CAMMANDER_CONDITION_SOLO"));
    if (std::ranges::find(part.texts, alone) == part.texts.end()) return;
    std::erase_if(part.things, [](const Thing& thing) { return thing.ownName.ends_with("m_btnGuild"); });
}

// Who raises or lowers him wants to read it there.
static void TellRank(SeenPart& part) {
    if (!MyGuild::Exists() || part.texts.empty()) return;
    for (const auto& [id, member] : MyGuild::GuildMemberContainer().Repository()) {
        if (OneLine(member->Name) == part.texts.front())
            return void(part.texts.push_back(
                *Format(Said("Rank in your guild: {0}"), OneLine(MyGuild::GetRankName(member->Rank)))));
    }
}

// What the main screen counts on the way to this window: his marks lie beside the buttons that lead on.
static void TellNews(const GUI_CommanderWindow& window, SeenPart& part) {
    const auto& ranks = window.tabs[static_cast<std::size_t>(GUI_CommanderWindow::Page::Rank)];
    const std::string unspent = OneLine(window.info->m_lblTacticsNudge->text);
    const bool hasUnspent = window.info->m_goNudge->active() && !unspent.empty();
    for (Thing& thing : part.things) {
        if (thing.object == &ranks.button->object() && ranks.goNewMark->active()) thing.name += " | " + Said("new");
        if (thing.object == &window.buttons->m_btnCommanderTactics->object() && hasUnspent)
            thing.name += " | " + *Format(Said("points to spend: {0}"), unspent);
    }
}

// His experience ends with the table, and a rank may ask for more.
static void TellHighest(const GUI_CommanderWindow& window, SeenPart& part) {
    const std::int64_t highest = COMMON_COMMANDER_INFO::Instance().MaxLevel();
    const std::string so = " " + *Format(Said("(nobody can rise above level {0} yet)"), highest);
    const std::string experience = " " + TextOf(*window.info->m_lblExp);
    for (std::string& text : part.texts) {
        if (User::UserLevel() >= highest && text.ends_with(experience)) text += so;
    }
    for (const auto& rank : COMMON_COMMANDER_INSIGNIA_INFO::Instance().GetTABLE()) {
        if (rank.RequirementCommanderLV <= highest) continue;
        const std::string level =
            OneLine(Util::TextFormat("COMMANDER_INSIGNIA_PROMOTION_CASE_004", rank.RequirementCommanderLV));
        const auto row = std::ranges::find(part.rows, level, &SeenRow::text);
        if (row != part.rows.end()) row->text += so;
    }
}

// Only a picture of free places tells what he shall do there.
static void TellUpgrade(const GUI_CommanderWindow& window, SeenPart& part) {
    if (!window.equipment.upgrade.object().active()) return;
    std::erase_if(part.things, [&](const Thing& thing) {  // all of them lead back, as "Cancel" does
        return thing.ownName.find("m_btnCategories") != std::string::npos ||
               thing.object == &window.buttons->m_btnCommanderPortrait->object();
    });
    part.texts.push_back(Said("Choose other pieces from your bag: the upgrade uses them up."));
    const auto far = std::lround(*window.equipment.upgrade->m_barExpAdd->value * 100);
    part.texts.push_back(
        *Format(Said("The way to the next quality, with those that you choose: {0}%. What is done stays done."), far));
}

// What is on their buttons, beside that for the day's reward, is the next level's, and the package's.
static void NameHonour(const GUI_CommanderHonorMainPopup& window, SeenPart& part) {
    const auto say = [&](const Label& about, const SceneObject& place) {
        const std::string words = OneLine(about.text);
        std::erase(part.texts, words);
        for (Thing& thing : part.things) {
            if (!words.empty() && thing.object && IsWithin(*thing.object, place))
                thing.name = words + ": " + thing.name;
        }
    };
    say(*window.lbl_rewardTitle, *window.go_rewardInfo);
    for (const auto& level : COMMON_VIP_INFO::Instance().GetTABLE()) {  // of several rewards only the last is shown
        const std::string title = OneLine(Util::TextFormat("COMMON_UI_POPUP_VIP_REWARD_DESC", level.VIP_LEVEL));
        const auto shown =
            std::ranges::find_if(part.things, [&](const Thing& thing) { return thing.name.starts_with(title + ": "); });
        for (std::size_t i = 0; shown != part.things.end() && i + 1 < level.VIP_REWARD.size(); ++i) {
            const ObjID& reward = level.VIP_REWARD[i];
            shown->name += *Format(", {0} {1}", OneLine(Util::GetNameFrom(reward)), reward.Value1());
        }
    }
    std::erase(part.texts, OneLine(window.lbl_rewardDec->text));
    say(*window.package->lbl_packageTitle, window.package.object());
}

extern const std::vector<WindowTeller> kPlayerWindows = {
    Reads<GUI_CommanderPopup>([](const GUI_CommanderPopup&, SeenPart& part) { HideGuild(part); }),
    Reads<GUI_CommanderInfoPopup>([](const GUI_CommanderInfoPopup&, SeenPart& part) { HideGuild(part); }),
    Reads<GUI_CommanderWindow>(&TellUpgrade),
    Reads<GUI_CommanderHonorMainPopup>(&NameHonour),
    Reads<GUI_TacticsPresetPopup>(&TellPlan),
    Reads<GUI_CommanderInfoPopup>([](const GUI_CommanderInfoPopup&, SeenPart& part) { TellRank(part); }),
    Reads<GUI_CommanderWindow>(&TellNews),
    Reads<GUI_CommanderWindow>(&TellHighest)};

}  // namespace game
