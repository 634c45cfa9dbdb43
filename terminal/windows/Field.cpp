#include <algorithm>
#include <cctype>

#include "core/text/Format.h"
#include "model/buffs/BuffContents.h"
#include "model/field/Cities.h"
#include "model/field/FODCity.h"
#include "model/field/FieldObjectUIData.h"
#include "terminal/windows/Reading.h"
#include "terminal/words/PlainWords.h"
#include "terminal/words/Said.h"
#include "ui/field/GUI_BattleInfoPopup3.h"
#include "ui/field/GUI_BookmarkPopup.h"
#include "ui/field/GUI_CityForcePostWindow.h"
#include "ui/field/GUI_CityInfomationWindow.h"
#include "ui/field/GUI_CityRequestWindow.h"
#include "ui/field/GUI_ServerList.h"
#include "ui/hud/GUI_HUDServerInfo_1.h"
#include "ui/system/GUIScene.h"
#include "world/camera/GameCameraController.h"

namespace game {

// On the little map his base, his outposts and the target are pictures. Its only rows are rewards.
static void NameStarts(const GUI_BattleInfoPopup3& window, SeenPart& part) {
    const ObjID target = window.Target();
    const std::string name = target.IsEmpty() ? Said("Free ground") : NameOnField(target);
    const int level =
        target.IsEmpty()
            ? 0
            : Util::MakeFieldObjectUIData_FieldObject(target, Util::FieldObjectInfoForUI::UIType::UI_00).Level;
    if (target.IsEmpty()) part.texts.push_back(Said("They build an outpost, and stay there until you call them home."));
    part.texts.insert(part.texts.begin(), *Format(Said("They go to: {0}"), name) +
                                              (level > 0 ? ", " + Said("level") + " " + std::to_string(level) : ""));
    for (SeenRow& row : part.rows) {
        for (Thing& thing : row.things) thing.name += " " + Said("(for a win)");
    }
    // They lie where the target is, now on this side of the button, now on that.
    std::ranges::stable_partition(part.things,
                                  [&](const Thing& thing) { return thing.object == &window.btnGoAttack->object(); });
    for (Thing& thing : part.things) {
        for (std::size_t i = 0; i < std::min<std::size_t>(window.Starts().size(), GUI_BattleInfoPopup3::kStarts); ++i) {
            const auto& slot = window.listStartPosUI[i];
            if (thing.object != &slot.btn->object()) continue;
            const bool isBase = slot.goIsleUserRoot->active();
            const std::string place = isBase ? Within("Your base") : OneLine(window.Starts()[i].name);
            thing.name.replace(0, thing.name.find(Mark("chosen")),
                               *Format(Said("Start from {0}: {1} km away, heroes there: {2}"), place,
                                       window.Starts()[i].distance, window.Starts()[i].heroes));
        }
    }
}

// On the globe each server has a plate, which turns to the front when it is touched.
static void AddServers(SeenPart& part) {
    for (GUIDisplayBase* const window : GUIScene::Instance()->Displays()) {
        const auto* const plate = dynamic_cast<const GUI_HUDServerInfo_1*>(window);
        if (!plate || !plate->IsOpened()) continue;
        for (const auto* server : {&plate->m_WarServer, &plate->m_NormalServer}) {
            const Ref<Button> button = (*server)->m_btnServer;
            if (!server->object().active()) continue;
            part.things.push_back({OneLine((*server)->m_lblName->text), "Server",
                                   [button] {
                                       if (button) button->click();
                                       return bool(button);
                                   },
                                   &button->object()});
        }
    }
}
static void TellGarrison(const GUI_CityForcePostWindow& city, SeenPart& part) {
    if (city.sheet_SquadSummary->ItemCount() > 0) return;
    part.texts.push_back(Said("No troops stay there at present."));
    std::erase_if(part.things, [&](const Thing& thing) { return thing.object == &city.btn_ComebackHome->object(); });
}

// While cities are chosen, no touch leads away from them.
static void KeepChoice(SeenPart& part) {
    const auto isChosen = [](const Thing& thing) { return thing.name.ends_with("| " + Said("chosen")); };
    const auto hasChosen = [&](const SeenRow& row) { return std::ranges::any_of(row.things, isChosen); };
    if (std::ranges::none_of(part.rows, hasChosen)) return;
    for (SeenRow& row : part.rows)
        std::erase_if(row.things, [](const Thing& thing) { return thing.object->name == "btn_Coord"; });
}

// As what he keeps a place. Only the looks of the buttons tell it.
static void TellChoice(const GUI_BookmarkPopup& places, SeenPart& part) {
    const auto mark = [&part](const RadioObjects& radio, const auto& buttons) {
        for (std::size_t i = 0; i < buttons.size(); ++i) {
            const auto thing = std::ranges::find(part.things, &buttons[i]->object(), &Thing::object);
            if (thing != part.things.end() && radio.IsOn(static_cast<int>(i)) && !thing->name.ends_with(Mark("chosen")))
                thing->name += Mark("chosen");
        }
    };
    mark(*places.radio_register, places.btn_arrayRegisterType);
    mark(*places.radio_iconGuild, places.btn_arrayIconGuildType);
    // Opened without a touch on the map, it is about the cell in the middle of the view, which of a large thing may be
    // another than the one that the map names.
    const Vec3 middle = GameCameraController::CamGroundPosition();
    const std::string looksAt = Util::GetTextPosition(static_cast<int>(middle.x), static_cast<int>(middle.z));
    const auto place = std::ranges::find(part.texts, OneLine(looksAt));
    if (place != part.texts.end()) *place = Said("The middle of what you see:") + " " + *place;
}

// A line on a little map leads from the tower to its city, which may be his guild's own.
static void TellCityOf(const GUI_CityInfomationWindow& tower, SeenPart& part) {
    const auto city = Util::FindCity(tower.CityOrTower());
    if (!city || city->MyObjID == tower.CityOrTower()) return;
    const std::string name = NameOnField(city->MyObjID);
    part.texts.push_back(city->GuildNick.empty()
                             ? *Format(Said("Its city: {0}"), name)
                             : *Format(Said("Its city: {0}, held by [{1}]"), name, OneLine(city->GuildNick)));
}

extern const std::vector<WindowTeller> kFieldWindows = {
    Reads<GUI_BattleInfoPopup3>(&NameStarts),
    Reads<GUI_CityInfomationWindow>(&TellCityOf),
    Reads<GUI_BookmarkPopup>(&TellChoice),
    Reads<GUI_CityForcePostWindow>(&TellGarrison),
    Reads<GUI_ServerList>([](const GUI_ServerList&, SeenPart& part) { AddServers(part); }),
    Reads<GUI_CityRequestWindow>([](const GUI_CityRequestWindow&, SeenPart& part) { KeepChoice(part); })};

}  // namespace game
