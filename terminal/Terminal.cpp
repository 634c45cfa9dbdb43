#include "terminal/Terminal.h"

#include <algorithm>
#include <array>
#include <cctype>
#include <cmath>

#include "app/StageManager.h"
#include "app/StartCoWorker.h"
#include "core/EnumNames.h"
#include "core/Enums.h"
#include "core/GameFlow.h"
#include "core/InputBlock.h"
#include "core/SceneChangeManager.h"
#include "core/Windows.h"
#include "core/events/GameEventHandler.h"
#include "core/text/CodePoints.h"
#include "core/text/Format.h"
#include "core/text/Number.h"
#include "core/text/Text.h"
#include "core/time/RealTimer.h"
#include "data/local/LocalData.h"
#include "data/shown/Amount.h"
#include "data/shown/CategoryNames.h"
#include "data/shown/ContentLook.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_COMMANDER_INFO.h"
#include "data/tables/COMMON_COMMANDER_POINT.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "debug/Example.h"
#include "engine/Device.h"
#include "engine/Frame.h"
#include "engine/Preferences.h"
#include "engine/Touch.h"
#include "engine/Widgets.h"
#include "events/ClientEvents.h"
#include "events/jobs/TerritoryJobs.h"
#include "model/User.h"
#include "model/base/AttendanceContainer.h"
#include "model/base/BuildingContainer.h"
#include "model/base/BuildingKinds.h"
#include "model/chat/ChatUIHelper.h"
#include "model/field/BattleLists.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldTaskContainer.h"
#include "model/field/PrivatePawnContainer.h"
#include "model/field/RaderSearchContainer.h"
#include "model/guild/GuildBaseInfo.h"
#include "model/guild/GuildBuildingContainer.h"
#include "model/guild/GuildInvaderEventContainer.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/guild/MyGuild.h"
#include "model/items/EquipInventoryContainer.h"
#include "model/items/EquipmentNames.h"
#include "model/items/InventoryContainer.h"
#include "model/mail/MailContainer.h"
#include "model/missions/SniperModeContainer.h"
#include "model/missions/UnitMissionContainer.h"
#include "model/player/ResourcePointContainer.h"
#include "model/troops/SquadContainer.h"
#include "model/troops/UnitContainer.h"
#include "net/Error.h"
#include "net/IPACKET_ERROR.h"
#include "net/NetErrorHelper.h"
#include "net/NetGame.h"
#include "net/RuntimeData.h"
#include "platform/shop/PaymentManager.h"
#include "platform/shop/PriceText.h"
#include "terminal/words/KnownWords.h"
#include "terminal/words/PlainWords.h"
#include "terminal/words/Said.h"
#include "ui/base/GUI_CommandLVPopup.h"
#include "ui/battles/GUI_GlobalPvPMarketWindow.h"
#include "ui/controls/CustomTypewriterEffect.h"
#include "ui/debug/DebugTools.h"
#include "ui/heroes/GUI_DirectingGachaWindow.h"
#include "ui/heroes/GUI_GachaResultWindow.h"
#include "ui/main/GUI_ResourceDirector.h"
#include "ui/messages/GUI_ToastMessageGadget.h"
#include "ui/messages/MessageBox.h"
#include "ui/messages/ToastMessage.h"
#include "ui/player/GUI_CommanderTacticsWindow.h"
#include "ui/sheets/UISheet.h"
#include "ui/shop/GUI_MarketWindow.h"
#include "ui/shop/PurchasePrompts.h"
#include "ui/system/GUIScene.h"
#include "ui/tooltips/GUI_ToolTip.h"
#include "ui/troops/GUI_UnitProductWindow.h"
#include "ui/video/GUI_VideoBack.h"
#include "world/battle/BattleContainer.h"
#include "world/battle/BattleManager.h"
#include "world/battle/BattleSkillManager.h"
#include "world/camera/GameCameraController.h"
#include "world/modes/MachineGunViewManager.h"
#include "world/modes/SniperViewManager.h"

namespace game {

// What the server has just refused, or done. Many windows say nothing of it.
static std::string s_refusal;
static bool s_haveOtherTroops = false;  // squads that are to be sent
static void HearAnswer(ePACKET_ID answer, const void*, const IPACKET_ERROR* error) {
    const bool isGood = answer == ePACKET_ID::GS_USER_FIND_NAME_ACK;  // for who looks for a name that is free
    if (error && !isGood) s_refusal = NetErrorHelper::GetErrorMsg(static_cast<proto::Error>(error->code));
    s_haveOtherTroops |= !error && answer == ePACKET_ID::GS_SQUAD_AUTO_ACK;
}

// The question hides the button that told the price, and how many he gets.
static bool AsksToPay(const Seen& seen) {
    return !seen.parts.empty() && seen.parts.front().window != 0 &&
           seen.parts.front().title == OneLine(Util::Text("SHOP_GEM_BILLING_CHECK"));
}
static std::string PriceOn(const Thing& button, const Seen& seen) {
    if (std::ranges::none_of(button.name, [](unsigned char letter) { return std::isdigit(letter); })) return {};
    std::string price = button.name;
    for (const std::string& text : seen.parts.front().texts) {
        if (std::isdigit(static_cast<unsigned char>(text[0])) && text.find(" x ") != text.npos)
            price = text + " | " + price;
    }
    return price;
}

// Who reads has a whole text at once, and need not touch it first to see its end.
static void EndTyping() {
    const GUIScene* const scene = GUIScene::Instance();
    for (const GUIDisplayBase* const window : scene ? scene->Displays() : std::vector<GUIDisplayBase*>()) {
        if (!window->IsOpened()) continue;
        for (CustomTypewriterEffect* const text : window->object().getAll<CustomTypewriterEffect>()) text->Finish();
    }
}

void Terminal::Update() {
    NetGame::Instance().AddPostPacketReceiver(HearAnswer, NetGame::ePacketReceiverPriority::UILevel);
    m_changes.Update();
    TakeRefusal();
    EndTyping();
    m_seen = LookAround();
    if (AsksToPay(m_seen) && !m_price.empty()) m_seen.parts.front().texts.push_back(m_price);
    SeekWords();
    TryTouch();
    if (std::exchange(m_isLeaving, false)) Back({});
    TellNews();
    TellWays();
    TellAttacks();
    TellFound();
    TellHideouts();
    TellGuildBuildings();
    TellAlliance();
    TellBase();
    TellCastle();
    TellFight();
    TellSoldiers();
    TellMissiles();
    TellFactory();
    TellTactics();
    TellShots();
    TellBurst();
    TellRaid();
    TellGiftOfDay();
    TellMissions();
    TellItems();
    TellSupplies();
    TellMails();
    CheckHome();
    ShowScreen();
    TellRefusal();
    CheckStuck();
}

// Lines

static std::size_t Letters(std::string_view text) {  // as wide as these
    return static_cast<std::size_t>(std::ranges::count_if(text, [](char byte) { return (byte & 0xC0) != 0x80; }));
}
void Terminal::Put(Lines& lines, std::string_view about, const std::vector<std::string>& words) {
    constexpr std::size_t kMargin = 9, kWidth = 110;
    std::string line = Said(about);
    line.append(std::max(Letters(line) + 1, kMargin) - Letters(line), ' ');
    bool isEmpty = true;
    for (const std::string& word : words) {
        if (!isEmpty && Letters(line) + Letters(word) + 2 > kWidth) {
            lines.push_back(line);
            line.assign(kMargin, ' ');
            isEmpty = true;
        }
        line.append(isEmpty ? "" : "  ").append(word);
        isEmpty = false;
    }
    if (!isEmpty) lines.push_back(line);
}
void Terminal::Print(std::string_view about, const std::string& text) {
    Lines lines;
    Put(lines, about, {text});
    for (const std::string& line : lines) m_print(line);
}
void Terminal::Tell(const std::string& news) {
    Print("*", news);
    m_hasHeard = true;
}

// Clocks go on by themselves, numbers change all the time.
static std::string WithoutClocks(std::string_view text) {
    std::string rest;
    for (std::size_t i = 0; i < text.size(); ++i) {
        const auto isDigit = [&](std::size_t at) {
            return at < text.size() && std::isdigit(static_cast<unsigned char>(text[at]));
        };
        const std::string_view word = text.substr(i, text.find_first_of(" |)", i) - i);
        const bool isUnit = word == "h" || word == "m" || word == "min" || word == "s";  // "2h 5m 10s"
        const bool isClock = i > 0 && isDigit(i - 1) && (isUnit || (text[i] == ':' && isDigit(i + 1)));
        if (!isClock) {
            rest += text[i];
            continue;
        }
        while (!rest.empty() && std::isdigit(static_cast<unsigned char>(rest.back()))) rest.pop_back();
        while (isDigit(i + 1) || (i + 1 < text.size() && text[i + 1] == ':')) ++i;
    }
    return rest;
}
static std::string WithoutNumbers(std::string text) {
    std::erase_if(text, [](unsigned char letter) {
        return std::isdigit(letter) || letter == ',' || letter == '.' || letter == ':';
    });
    return text;
}

// The screen

static std::string NameOfRow(const SeenRow& row) {
    return row.text.empty() && !row.things.empty() ? row.things[0].name : row.text;
}
std::size_t Terminal::PlaceOf(const Thing& thing) const {
    const auto isIt = [&](const Thing& other) {
        return other.object == thing.object && other.ownName == thing.ownName;
    };
    return static_cast<std::size_t>(std::ranges::find_if(m_offered, isIt) - m_offered.begin());
}
std::string Terminal::Numbered(const Thing& thing) {
    const std::size_t place = PlaceOf(thing);
    if (place == m_offered.size()) {
        m_offered.push_back(thing);
    } else {
        m_offered[place] = thing;
    }
    return *Format("[{0}] {1}", place + 1, thing.name);
}

static std::string SubjectOf(const Seen& seen) {
    return seen.parts.empty() ? "" : seen.parts[0].subject;
}
Terminal::Lines Terminal::Draw() {
    Lines lines;
    std::ptrdiff_t orders = 0, ordersEnd = 0;
    m_subject = SubjectOf(m_seen);
    for (const SeenPart& part : m_seen.parts) {
        std::string_view about = part.about;
        if (about == "orders") orders = std::ssize(lines);
        const auto put = [&](const std::vector<std::string>& words) {
            const std::size_t before = lines.size();
            Put(lines, about, words);
            if (lines.size() > before) about = "";
        };
        if (!part.title.empty()) put({part.title});
        std::string texts;
        for (const std::string& text : part.texts) texts.append(texts.empty() ? "" : " | ").append(text);
        if (!texts.empty()) put({texts});
        std::vector<std::string> words;  // rows without any share a line
        for (const SeenRow& row : part.rows) {
            const bool isNameless = row.things.size() == 1 && row.things[0].name.starts_with(Said("No.") + " ");
            if (!isNameless && !words.empty()) put(std::exchange(words, {}));
            if (!row.text.empty()) words.push_back(row.text);
            for (Thing thing : row.things) {
                thing.row = NameOfRow(row);
                words.push_back(Numbered(thing));
            }
            if (!isNameless) put(std::exchange(words, {}));
        }
        if (!words.empty()) put(std::exchange(words, {}));
        std::vector<Thing> things = part.things;  // what has come since he read their numbers stands behind them
        std::ranges::stable_sort(things, {}, [this](const Thing& thing) { return PlaceOf(thing); });
        for (const Thing& thing : things) words.push_back(Numbered(thing));
        put(words);
        std::string grey;
        for (const std::string& name : part.grey)
            grey.append(grey.empty() ? Said("Not now:") + " " : ", ").append(name);
        if (!grey.empty()) put({grey});
        if (part.about == "orders") ordersEnd = std::ssize(lines);
    }
    std::rotate(lines.begin() + orders, lines.begin() + ordersEnd, lines.end());  // where he types, and reads first
    return lines;
}

static std::string WordsOf(const Seen& seen) {
    std::string shape;
    for (const SeenPart& part : seen.parts) {
        shape += part.about + part.title;
        for (const std::string& text : part.texts) shape += text;
        for (const SeenRow& row : part.rows) {
            shape += "\n" + row.text;
            for (const Thing& thing : row.things) shape += thing.name;
        }
        for (const Thing& thing : part.things) shape += thing.name;
        for (const std::string& name : part.grey) shape += name;
    }
    return shape;
}
// What a player must know of, also when it comes by itself.
static std::string FrontOf(const Seen& seen) {
    std::string front;
    for (const SeenPart& part : seen.parts) {
        const bool isPlace = part.about == "home" || part.about == "field";
        if (part.window == 0 && !isPlace) continue;
        front += part.about + std::to_string(part.window);
        if (isPlace) continue;
        for (const Thing& thing : part.things) front += WithoutNumbers(thing.name);
    }
    return front;
}

static double EndOfToast() {
    double end = 0;
    const GUIScene* const scene = GUIScene::Instance();
    for (const GUIDisplayBase* const window : scene ? scene->Displays() : std::vector<GUIDisplayBase*>()) {
        const auto* const toast = dynamic_cast<const GUI_ToastMessageGadget*>(window);
        if (toast && toast->IsOpened()) end = std::max(end, toast->EndTime());
    }
    return end;
}
static bool IsRewardFlying() {
    const GUIScene* const scene = GUIScene::Instance();
    const auto* const flights = scene ? scene->GetDisplay<GUI_ResourceDirector>() : nullptr;
    return flights && flights->IsOpened();
}
// Between his base and the field map: where he still is doesn't matter any more.
static bool IsLeavingPlace() {
    return std::ranges::any_of(std::array{StageType::StageField, StageType::StageTerritory}, [](StageType place) {
        return SceneChangeManager::IsRunningSceneChanege(place) && !StageManager::IsCurrentStage(place);
    });
}
static int FrontWindow(const Seen& seen) {
    return seen.parts.empty() ? 0 : seen.parts.front().window;
}
bool Terminal::HasCome() const {
    return !m_isAwaited && FrontWindow(m_seen) > m_shownWindow;  // later ones have higher numbers
}
static bool Leaves(const Thing& thing) {
    return thing.name == Said("Close") || thing.name == Said("Back");
}
void Terminal::ShowScreen() {
    constexpr double kSettling = 0.4, kFade = 0.7, kReaction = 1.3,
                     kPatience = 5;  // seconds; some hints come after one
    constexpr double kDespair = 3;   // the view may have to go somewhere first, or something unlocks
    const double now = frame().realTime;
    const std::string words = WordsOf(m_seen), shape = WithoutNumbers(words);
    // A window that a touch has opened can be read while it still moves into its place; a touch waits until it has.
    const int window = FrontWindow(m_seen);
    const bool isNewToHim = m_isAwaited || HasCome();
    if (!isNewToHim || !m_seen.isPlaying) m_playingIn = window;
    const bool isOpening = isNewToHim && window != m_playingIn;
    const bool isWaiting =
        m_seen.isBlocked || (m_seen.isPlaying && !isOpening) || m_seen.parts.empty() || IsLeavingPlace();
    // A touch may lead the view to a building, whose orders come once it is there, or behind a fade to another one.
    const engine::Vec3 place = GameCameraController::CamGroundPosition(), from = std::exchange(m_place, place);
    const bool isFollowing = !GameCameraController::TroopObjID.IsEmpty();  // a march, and nothing comes of that
    const bool isMoving =
        m_isAwaited && m_seen.isMainScreen && !isFollowing && now < m_typedAt + kDespair &&
        (std::hypot(place.x - from.x, place.z - from.z) > 0.01f || SceneChangeManager::IsChangeScreenDisplayOpen());
    // What he has won in a window flies to its counter there. A list that has moved on doesn't wait for that: he would
    // go on by its old numbers.
    const bool isFlying =
        m_isAwaited && !m_seen.isMainScreen && now < m_typedAt + kPatience && shape == m_shownShape && IsRewardFlying();
    if (std::exchange(m_shape, shape) != shape || isWaiting || isMoving || isFlying || m_seen.isTyping)
        m_changedAt = now;
    const bool isPlaying = m_seen.isPlaying && !m_seen.isBlocked;
    const bool isLooking = std::exchange(m_isLooking, false);
    const bool isThere = !m_seen.parts.empty() && !m_seen.isBlocked && !IsLeavingPlace();
    if (isLooking && isThere && m_seen.isFilling) {  // there is hardly more than its title yet
        TellToWait();
    } else if (isLooking && isThere && (isPlaying || m_seen.isTyping)) {
        return ShowAll();
    }
    // One that comes by itself may take seconds to fill.
    if (HasCome() && isThere && m_seen.isFilling && now > m_frontChangedAt + kSettling &&
        std::exchange(m_cameWindow, window) != window && !m_seen.parts.front().title.empty())
        Tell(m_seen.parts.front().title);
    const bool isEnding = StageManager::IsCurrentStage(StageType::StageBattle);  // its result comes by itself
    if (isWaiting && !isEnding && (m_isAwaited || !isPlaying) &&
        (isLooking || now > m_typedAt + (isPlaying ? kFade : 2 * kReaction)))
        TellToWait();
    m_isSettled = now >= m_changedAt + kSettling;
    if (const std::string numbers = WithoutClocks(words); std::exchange(m_numbers, numbers) != numbers)
        m_numbersChangedAt = now;
    const bool isRestless = !isWaiting && !m_seen.isTyping && now > m_typedAt + kPatience;
    const std::string front = FrontOf(m_seen);
    if (std::exchange(m_front, front) != front) {
        m_frontChangedAt = now;
        if (!m_isAwaited && window < m_numberedWindow) m_goneAt = now;  // by itself
    }
    // The next step of a tutorial may look like the one before it.
    const bool hasGoneOn = m_isAwaited && m_frontChangedAt > m_typedAt;
    if (!m_sought.empty() || (!m_isSettled && !(m_isAwaited && isRestless))) return;
    // What he has paid for may stand there a moment after the price is gone.
    const bool isAnswering = !m_seen.isMainScreen && now < m_typedAt + 2 * kReaction;
    if (hasGoneOn || (m_shape != m_shownShape && (m_isAwaited || isAnswering || front != m_shownFront))) {
        // Where he has just been shown the rest, what has changed is enough.
        if (m_isAwaited || front != m_shownFront || Draw().size() != m_shown.size()) return ShowAll();
        ShowChangedNumbers();
        m_shownShape = m_shape;
    }
    if (m_isSettled && !Util::IsBlockedInput() && std::exchange(m_isShownEarly, false)) {
        if (m_shape != m_shownShape) return ShowAll();
        ShowChangedNumbers();  // of the next level, say
    }
    if (m_isShownInFlight && !IsRewardFlying()) {
        m_isShownInFlight = false;
        ShowChangedNumbers();  // what he has won is counted now
    }
    if (!m_isAwaited || m_wanted) return;
    // What he has touched comes behind it.
    if (SceneChangeManager::IsFadeScreenOpen() && now < m_typedAt + kPatience) return;
    const bool isAsking = NetGame::Instance().LastSentGameTime() != m_sentBefore;
    const bool isToldAnew = EndOfToast() > m_toastEnd || GUI_ToolTip::IsOpen();  // each touch closes the last tip
    const bool isSaidAgain = isToldAnew && !m_news.empty();
    const bool isSure = !isAsking && (isSaidAgain || (m_whyNothing != WhyNothing({}) && !m_seen.isMainScreen));
    if (now < m_typedAt + kReaction) {
        // A touch in a window changes numbers there at once, and an answer may change more of them.
        const bool isChanged = !m_seen.isMainScreen && m_numbersChangedAt > m_typedAt;
        if (isChanged && now >= m_numbersChangedAt + kSettling) {
            m_numbersChangedAt = 0;
            m_hasHeard |= ShowChangedNumbers();
        }
        if (!isSure || isChanged || now < m_typedAt + kSettling) return;
    }
    const bool hasChanged = ShowChangedNumbers();
    if (!m_hasHeard && isSaidAgain) Tell(m_news.back());
    const bool isAnswered = hasChanged || m_hasHeard || !m_refusal.empty();
    const engine::Vec3 way = GameCameraController::GetTargetPos() - GameCameraController::CamGroundPosition();
    const bool knowsWhy = m_whyNothing != WhyNothing({}) && std::hypot(way.x, way.z) < 0.1f;
    // Many windows overlook a touch while they still move; a player would touch again.
    // What is asked meanwhile has nothing to do with his leaving.
    if (const auto again = std::exchange(m_again, {});
        again && !isAnswered && !knowsWhy && (!isAsking || Leaves(*again)))
        again->touch();
    if (!isAnswered && !knowsWhy && now < m_typedAt + kDespair) return;
    if (!isAnswered && ToastMessage::Exists() && now < m_typedAt + kPatience) return;  // it waits behind another
    m_isAwaited = false;
    m_shownWindow = std::max(m_shownWindow, window);
    if (isAnswered) return;
    const bool isTold = !m_news.empty() && m_whyNothing == WhyNothing({});  // by the same tip as before
    const bool isTooSoon = m_isWantedAgain && m_whyNothing == WhyNothing({});
    isTold ? Tell(m_news.back()) : Print("", isTooSoon ? Said("Not so soon after the last time.") : m_whyNothing);
}
void Terminal::TakeRefusal() {
    if (s_refusal.empty()) return;
    m_refusal = std::exchange(s_refusal, {});
    m_refusedAt = frame().realTime;
    m_hasHeard = false;  // what the client says from now on may be about it
}
void Terminal::TellRefusal() {
    constexpr double kReaction = 0.5;  // seconds
    if (m_refusal.empty() || frame().realTime < m_refusedAt + kReaction) return;
    const std::string refusal = std::exchange(m_refusal, {});
    if (!m_hasHeard && m_isAtHome) Tell(Said("The server refuses this:") + " " + OneLine(refusal));
}
static std::string MainScreen(const Seen& seen) {  // of his base, or of the map; empty: something lies above it
    const auto isPlace = [](const SeenPart& part) { return part.about == "home" || part.about == "field"; };
    const auto place = std::ranges::find_if(seen.parts, isPlace);
    return seen.isMainScreen && place != seen.parts.end() ? place->about : "";
}
// What he hasn't read yet, with all orders. If there is nothing new, it is where he stands.
static std::vector<std::string> NewIn(const std::vector<std::string>& lines, const std::vector<std::string>& before) {
    std::set<std::string> known;
    for (const std::string& line : before) known.insert(WithoutClocks(line));
    std::vector<std::string> news;
    bool isOfOrders = false;  // they stand last, and those of two buildings may look alike
    for (const std::string& line : lines) {
        isOfOrders |= line.starts_with(Said("orders") + " ");
        if (isOfOrders || !known.contains(WithoutClocks(line))) news.push_back(line);
    }
    if (news.empty() && !lines.empty()) news.push_back(lines.front());
    return news;
}
void Terminal::ShowAll() {
    if (m_shown.empty()) Print("", Said("Type the number of what you want to touch. \"help\" tells more."));
    // In his base and on the map he has read the rest, and its numbers stay.
    constexpr std::size_t kEnough = 150;  // numbers, with those of what has gone
    const std::string place = MainScreen(m_seen);
    const bool goesOn = std::exchange(m_shownPlace, place) == place && !place.empty() && !m_shownShape.empty() &&
                        m_offered.size() < kEnough;
    if (std::exchange(m_isRenumbered, false)) {
        m_offeredBefore = goesOn ? std::vector<Thing>() : std::exchange(m_offered, {});
        if (FrontWindow(m_seen) != m_numberedWindow) m_offeredBefore.clear();
        m_numberedWindow = FrontWindow(m_seen);
        m_renumberedAt = frame().realTime;
    }
    const Lines before = std::exchange(m_shown, Draw());
    KeepOffered();
    m_print("");
    for (const std::string& line : goesOn ? NewIn(m_shown, before) : m_shown) m_print(line);
    if (goesOn && !std::exchange(m_isToldOfRest, true)) Print("", Said("An empty line shows all the rest again."));
    // It was asked for in vain.
    if (m_isAwaited && !m_hasHeard && before == m_shown && m_whyNothing != WhyNothing({})) Print("", m_whyNothing);
    m_shownShape = m_shape;
    m_shownFront = FrontOf(m_seen);
    // What came of an earlier touch is no answer to one that has followed at once.
    const std::string unread = std::exchange(m_unread, {});
    m_isAwaited = m_isAwaited && !unread.empty() && unread == m_shownFront + WithoutClocks(WordsOf(m_seen));
    m_isToldToWait = false;
    m_shownWindow = std::max(m_shownWindow, FrontWindow(m_seen));
    m_isShownEarly = (Util::IsBlockedInput() || m_seen.isTyping) && !m_seen.isMainScreen;
    m_isShownInFlight = IsRewardFlying() && !m_seen.isMainScreen;
}
// He may call it when another window has opened.
void Terminal::KeepOffered() {
    const int window = FrontWindow(m_seen);
    const bool isOfPhone = window < 0;  // it only asks meanwhile
    m_offeredIn.erase(m_offeredIn.lower_bound(window), isOfPhone ? m_offeredIn.lower_bound(0) : m_offeredIn.end());
    const std::string title = m_seen.parts.empty() || window == 0 ? "" : m_seen.parts.front().title;
    const auto isIt = [&](const auto& each) { return !title.empty() && each.second.title == title; };
    // He is back in it, and what lay above it is gone.
    m_offeredIn.erase(std::ranges::find_if(m_offeredIn, isIt), m_offeredIn.end());
    m_offeredIn[window].title = title;
    std::vector<Thing>& offered = m_offeredIn[window].things;
    for (const SeenPart& part : m_seen.parts) {
        for (const SeenRow& row : part.rows) offered.insert(offered.end(), row.things.begin(), row.things.end());
        offered.insert(offered.end(), part.things.begin(), part.things.end());
    }
}
bool Terminal::ShowChangedNumbers() {
    const Lines before = std::exchange(m_shown, Draw());
    bool hasChanged = false;
    for (std::size_t i = 0; i < m_shown.size(); ++i) {
        if (i < before.size() && WithoutClocks(before[i]) == WithoutClocks(m_shown[i])) continue;
        m_print(m_shown[i]);
        hasChanged = true;
    }
    return hasChanged;
}

// News

void Terminal::TellNews() {
    for (const std::string& news : m_seen.news) {
        if (std::ranges::find(m_news, news) != m_news.end()) continue;
        Tell(news);
        m_news.push_back(news);
        m_isShownEarly |= !m_isAwaited && !m_seen.isMainScreen;  // the window may say so, too: what he learns is ready
    }
    if (!m_seen.isBlocked) m_news = m_seen.news;  // else what waits for an answer may hide some
    for (const std::string& poster : m_seen.posters) {
        if (m_posters.insert(poster).second) Print("*", poster);  // no answer to a touch
    }
    if (std::exchange(s_haveOtherTroops, false))
        Tell(Said("Troops have just been chosen for your squads. \"Change troops\" gives them others."));
    const std::string opened = std::exchange(device().openedAddress, {});
    if (!opened.empty()) Tell(*Format(Said("Your phone opens {0}"), OneLine(opened)));
}

// After a lost connection all that is his seems to be gone for a while.
static bool HasData() {
    return StageManager::IsInGame() && !GameEventHandler::Instance().Updater().skipUpdate;
}

static constexpr std::string_view kSupplies = "Your supplies", kScouts = "Your scouts";
static constexpr std::string_view kToStay = "Your squads go there, and stay until you call them home.";
static std::string WayOf(const FieldTaskObj& march) {  // in English
    using enum EnumFieldTaskState;
    struct Way {
        EnumFieldTaskState state;
        std::string_view ofSquads, ofSupplies = "", ofScouts = "";
    };
    static constexpr Way kWays[] = {
        {GoToTarget, "Your squads are on their way.", "Your supplies are on their way.",
         "Your scouts are on their way."},
        {GoToRallyPoint, "Your squads go where the joint attack gathers."},
        {WaitRally, "Your squads wait for a joint attack."},
        {CollectResource, "Your squads gather."},
        {BattleStartWait, "Your squads are there, and fight."},  // also after a lost connection
        {BattleThreadWait, "Your squads are there, and fight."},
        {Scout, "Your squads scout.", "", "Your scouts look around."},
        {CityWait, "Your squads stand guard there until the siege ends, or you call them home."},
        {Construct, "Your squads build."},
        {InvaderWait, "Your squads wait for the invasion."},
        {ComebackHome, "Your squads come home.", "Your supplies come home.", "Your scouts come home."}};
    if (march.FieldTaskKind() == EnumFieldTaskKind::SquadSupport && march.IsGotoTarget()) return std::string(kToStay);
    const bool isTransport = march.FieldTaskKind() == EnumFieldTaskKind::Transport;
    const bool isScout = march.FieldTaskKind() == EnumFieldTaskKind::Scout;
    const auto* const known = std::ranges::find(kWays, march.FieldTaskState, &Way::state);
    const std::string_view way = known == std::end(kWays) ? ""
                                 : isTransport            ? known->ofSupplies
                                 : isScout                ? known->ofScouts
                                                          : known->ofSquads;
    const std::string_view who = isTransport ? kSupplies : isScout ? kScouts : "Your squads";
    return way.empty() ? *Format("{0}: {1}.", who, PlainWords(EnumText(march.FieldTaskState))) : std::string(way);
}
// In the base the game itself greets who leads them home.
static std::string GreetingOf(std::int32_t hero) {
    const auto* const row = COMMON_HERO_INFO::Instance().GetDEFAULT(hero);
    return row ? OneLine(Util::TextFormat("COMMON_UI_NUDGE_RETURN", Util::Text(row->Name))) : "";
}
void Terminal::TellWays() {
    if (!HasData()) return;
    decltype(m_marches) marches;
    for (const auto& march : Field::FieldTaskContainer().GetMyData()) {
        March& mine = marches[march->MyObjID.ToString()] = {WayOf(*march), march->MainHero, {}};
        if (!march->IsRallyLeader()) continue;
        for (const auto& member : Field::FieldTaskContainer().GetDataByRallyLeaderTaskID(march->MyObjID)) {
            const bool hasCome = member->MyObjID != march->MyObjID && !member->IsGotoRallyPointTarget();
            if (hasCome) mine.members.insert(OneLine(member->Attacker.Name));
        }
    }
    for (const auto& [id, march] : marches) {
        const auto before = m_marches.find(id);
        for (const std::string& member : march.members) {
            if (before != m_marches.end() && !before->second.members.contains(member))
                Tell(*Format(Said("{0} has joined your joint attack."), member));
        }
        if (m_marches[id].way != march.way) Tell(Said(march.way));
    }
    for (const auto& [id, march] : m_marches) {
        if (marches.contains(id) || std::ranges::find(m_news, GreetingOf(march.hero)) != m_news.end()) continue;
        Tell(Said(march.way.starts_with(kSupplies) ? "Your supplies have arrived."
                  : march.way.starts_with(kScouts) ? "Your scouts are back."
                  : march.way == kToStay           ? "Your squads are there."
                                                   : "Your squads are back."));
    }
    m_marches = std::move(marches);
}

// The screen's edge turns red, which no word tells.
void Terminal::TellAttacks() {
    if (!HasData()) return;
    std::erase_if(m_attacks, [](const ObjID& march) { return !Field::FieldTaskContainer().Contains(march); });
    if (!Windows::IsOpen("GUI_AlertBgScreen")) return;  // as while he watches a battle
    for (const auto& march : Util::GetUserBattleList(UserBattle::AttackToMe)) {
        if (!march->IsGotoTarget() || !m_attacks.insert(march->MyObjID).second) continue;
        Tell(*Format(Said("{0} marches against you, and is there in {1}."), OneLine(march->Attacker.Name),
                     Util::GameTimeSpanToDigitalString(march->EndTime)));
    }
}

// The last gift closes its window, and no word tells that it was the last.
void Terminal::TellGuildBuildings() {
    std::map<std::uint64_t, int> levels;
    const auto& buildings = MyGuild::GuildBuildingContainer().Repository();
    for (const auto& [id, building] : buildings) levels[id.DatabaseID()] = building->Level;
    for (const auto& [id, building] : buildings) {
        const auto before = m_guildBuildings.find(id.DatabaseID());
        if (before == m_guildBuildings.end() || before->second == 0 || building->Level <= before->second) continue;
        Tell(*Format(Said("{0} has reached level {1}."), NameOnField(id), building->Level));
    }
    m_guildBuildings = std::move(levels);
}

// The guild that he has asked to lead his own may agree.
void Terminal::TellAlliance() {
    if (!HasData() || !MyGuild::Exists()) return m_leader.reset();
    const auto& leader = MyGuild::BaseInfo().ParentGuild;
    const auto before = std::exchange(m_leader, leader.GuildID);
    if (!before || leader.GuildID.IsEmpty() || leader.GuildID == *before) return;
    const std::string joined =
        OneLine(Util::TextFormat("GUILD_MESSAGE_GUILD_GROUP_JOIN_DONE", Util::MakeTextNameTagOnly(leader.NickName)));
    if (std::ranges::find(m_news, joined) == m_news.end()) Tell(joined);
}

// On the map only the ways have changed.
void Terminal::TellBase() {
    if (!HasData()) return m_base.reset();
    const std::string base = Util::GetTextPosition(User::Instance().PosX, User::Instance().PosY);
    if (std::exchange(m_base, base).value_or(base) != base)
        Tell(*Format(Said("Your base stands at {0} now."), OneLine(base)));
}

// A window says so at home, and what is new, but only as it happens. Who was on the map, or away, sees it once he is
// home again, and who was told a story, which closes it unread, once that is over.
void Terminal::TellCastle() {
    const GUIScene* const scene = GUIScene::Instance();
    const auto* const news = scene ? scene->GetDisplay<GUI_CommandLVPopup>() : nullptr;
    if (news && news->IsOpened()) {
        m_isCastleRead = m_isCastleRead.value_or(false) || FrontWindow(m_seen) == news->OpenStamp();
    } else if (!std::exchange(m_isCastleRead, std::nullopt).value_or(true)) {
        SubSequentJobManager::Push(SubSequentJob_BuildingUpgradeComplete{eBuildingKind::HEAD_QUARTER});
    }
    const auto castle = HasData() ? User::BuildingContainer().Castle() : nullptr;
    const int level = castle ? castle->BuildingLevel : 0, before = std::exchange(m_castle, level);
    const bool hasGrown = before > 0 && level > before;
    if (hasGrown && StageManager::IsCurrentStage(StageType::StageField))
        Tell(OneLine(
            Util::TextFormat("COMMON_UI_POPUP_UPGRADE_COMPLETE_01", level, Util::GetNameFrom(castle->MyObjID))));
    if (!castle || !StageManager::IsCurrentStage(StageType::StageTerritory)) return;
    const std::string key = LocalData::MakeUserIDKey("CelebratedCastle");
    const int celebrated = preferences().get(key, 0);
    if (celebrated == level) return;
    preferences().set(key, level);
    if (celebrated > 0 && !hasGrown)
        SubSequentJobManager::Push(SubSequentJob_BuildingUpgradeComplete{eBuildingKind::HEAD_QUARTER});
}

static std::string Found(const ObjID& id, const FieldCell& cell) {
    const auto far = std::hypot(cell.x - User::Instance().PosX, cell.y - User::Instance().PosY);
    return *Format(Said("Your radar has found {0}, {1} km from your base."), NameOnField(id), static_cast<int>(far));
}
// The view goes there without a word.
void Terminal::TellFound() {
    const auto& radar = User::RaderSearchContainer();
    const ObjID found = radar.nowSearching ? radar.popDataForBattleReady.targetID : ObjID();
    if (found == m_found) return;
    const auto object = Field::FieldObjectContainer().GetData(found);
    if (!found.IsEmpty() && (!m_isAtHome || !object)) return;  // it comes with the map
    m_found = found;
    if (!object) return;
    const bool opens =
        found.Category() == EnumCategory::Monster &&
        COMMON_MONSTER_INFO::Instance().IsEmpire(static_cast<std::int64_t>(found.KIND()));  // what he can do there
    Tell(Found(found, object->Cell()) + (opens ? "" : " " + Said("Touch it to go there.")));
}
// It stands there for him alone.
void Terminal::TellHideouts() {
    if (!HasData()) return m_hideouts.reset();
    std::set<ObjID> known;
    for (const auto& [id, hideout] : User::PrivatePawnContainer().Repository()) {
        known.insert(hideout->MyObjID);
        if (m_hideouts && !m_hideouts->contains(hideout->MyObjID))
            Tell(Found(hideout->MyObjID, {hideout->PosX, hideout->PosY}));
    }
    m_hideouts = std::move(known);
}

void Terminal::TellFight() {
    if (BattleContainer::Instance().GetAllUnits().empty()) return m_fight.clear();
    const BattleInfo& battle = BattleManager::Info();
    const auto left = [](TeamSide side) {
        const auto ratio = BattleContainer::Instance().GetTeamHealthInfo(side).Ratio01();
        return ratio > 0 ? std::max(std::lround(ratio * 100), 1L) : 0;  // who has won has some left
    };
    const bool goesOn = battle.WinTeamID.IsEmpty();
    const std::string fight = goesOn                                    ? "The fight begins."
                              : battle.WinTeamID == battle.PlayerTeamID ? "You have won the fight."
                                                                        : "You have lost the fight.";
    const auto tellWith = [&](const std::string& news) {
        Tell(*Format(Said("{0} The attackers have {1} % of their health left, the defenders {2} %."), Said(news),
                     left(TeamSide::TEAM_SIDE_ATTACKER), left(TeamSide::TEAM_SIDE_DEFENDER)));
    };
    const bool isNew = std::exchange(m_fight, fight) != fight;
    if (isNew && !goesOn) return tellWith(fight);
    if (isNew) {
        Tell(Said(fight));
        m_isSkillOnItsWay = false;  // from the fight before
    }
    const bool attacks = BattleManager::GetPlayerTeamSide() == TeamSide::TEAM_SIDE_ATTACKER;
    const std::int64_t before =
        std::exchange(m_enemiesLeft, left(attacks ? TeamSide::TEAM_SIDE_DEFENDER : TeamSide::TEAM_SIDE_ATTACKER));
    const int used = BattleSkillManager::UsedSkills;
    if (std::exchange(m_skills, used) != used) {  // the battle takes it with its next step
        m_isSkillOnItsWay = used > 0;
    } else if (goesOn && m_isSkillOnItsWay && m_enemiesLeft < before) {
        m_isSkillOnItsWay = false;
        tellWith("The skill strikes.");
    }
}

void Terminal::TellSoldiers() {
    if (!m_isAtHome) return m_soldiers.clear();
    const bool isNew = m_soldiers.empty();
    std::map<std::uint64_t, std::int64_t> soldiers;  // also those who only change between squads and reserve
    for (const auto& [id, unit] : User::UnitContainer().Repository()) soldiers[id.ContentID()] += unit->Count;
    for (const auto& [id, squad] : User::SquadContainer().Repository()) {
        for (const auto& [content, count] : squad->Units) soldiers[content] += count;
    }
    for (const auto& [content, count] : soldiers) {
        const std::int64_t more = count - m_soldiers[content];
        if (!isNew && more > 0)
            Tell(*Format(Said("New troops: {1} {0}."), more, OneLine(Util::GetNameFrom(ObjID(content)))));
    }
    m_soldiers = std::move(soldiers);
}

// Only their building lights up.
void Terminal::TellMissiles() {
    const auto center = HasData() ? User::BuildingContainer().MissileCenter() : nullptr;
    if (!center) return m_missiles.reset();
    const std::int64_t count = center->HaveMissileCount();
    if (std::exchange(m_missiles, count).value_or(count) < count)
        Tell(*Format(Said("Your missile is ready. You have {0} now."), count));
}

// Its window closes when its order is ready.
void Terminal::TellFactory() {
    const GUIScene* const scene = GUIScene::Instance();
    const auto* const factory = scene ? scene->GetDisplay<GUI_UnitProductWindow>() : nullptr;
    const bool isOpen = factory && factory->IsOpened(), isWorking = factory && factory->IsWorking();
    if (std::exchange(m_isFactoryWorking, isOpen && isWorking) && !isOpen && !isWorking)
        Tell(m_closed = *Format(Said("{0}: the order is ready, and the window has closed."), factory->MainTitle()));
}

// The window of a tactic closes when it makes another one possible, and that one lights up.
void Terminal::TellTactics() {
    const GUIScene* const scene = GUIScene::Instance();
    const auto* const tactics = scene ? scene->GetDisplay<GUI_CommanderTacticsWindow>() : nullptr;
    if (!tactics || !tactics->IsOpened()) return m_lockedTactics.clear();
    const bool isLearning = Windows::IsOpen("GUI_TacticsCategoryPopup");
    for (const TechNode* const tactic : tactics->tree.sheet->GetAllItemDatas<TechNode>()) {
        if (isLearning && !tactic->canLearn) m_lockedTactics.insert(tactic->kind);
        if (!isLearning && tactic->canLearn && m_lockedTactics.contains(tactic->kind))
            Tell(*Format(Said("{0}: you can learn this now, too, and the window has closed."), OneLine(tactic->name)));
    }
    if (!isLearning) m_lockedTactics.clear();
}

// Only the place where they left shows it.
void Terminal::TellMissions() {
    if (!HasData()) return;
    const auto missions = User::UnitMissionContainer().GetUnitMissions();
    const auto isOver = [](const auto& mission) { return mission->State() == EnumMissionState::MissionCompleted; };
    const auto over = std::ranges::count_if(missions, isOver);
    if (over > std::exchange(m_missionsOver, over))
        Tell(Said("Heroes are back from a secret mission. \"Operation center\" has what they bring."));
}

// Through the scope a player sees whether he has hit.
void Terminal::TellShots() {
    if (!SniperViewManager::IsZoomIn()) return m_range.reset();
    Range range{.bullets = SniperViewManager::GetBullets().loaded};
    for (const auto& target : User::SniperModeContainer().GetAllTargets()) {
        ++range.targets;
        range.hitPoints += target.unit.Value1();
    }
    const Range before = std::exchange(m_range, range).value_or(range);
    if (range.bullets >= before.bullets) return;
    if (range.targets < before.targets) {
        Tell(Said(range.targets == 0 ? "You have hit the last one. Others come after some minutes."
                                     : "It falls. Zoom out to aim at another one."));
    } else {
        Tell(Said(range.hitPoints < before.hitPoints ? "A hit, but it still stands." : "You have hit nobody."));
    }
}

// The machine gun's, once it is silent.
void Terminal::TellBurst() {
    if (!MachineGunViewManager::IsPlaying()) return m_burst.reset();
    const int bullets = MachineGunViewManager::Bullets(), kills = MachineGunViewManager::GetScore().kills;
    if (!m_burst) m_burst = {.bullets = bullets, .kills = kills};
    const double now = frame().realTime;
    if (bullets < std::exchange(m_burst->bullets, bullets)) m_burst->firedAt = now;
    if (m_burst->firedAt == 0 || now < m_burst->firedAt + 0.5) return;
    const int hit = kills - m_burst->kills;
    Tell(hit > 0 ? *Format(Said("You have shot {0}."), hit) : Said("You have shot nobody. Others come by."));
    m_burst = {.bullets = bullets, .kills = kills};
}

// Only its clock disappears.
void Terminal::TellRaid() {
    const auto raid = MyGuild::GuildInvaderEventContainer().Raid();
    const bool isOn = raid && raid->CalcState() == GuildInvaderState::Processing;
    if (!std::exchange(m_isRaidOn, isOn) || isOn || !raid) return;
    const GuildMemberObj* const me = GuildMemberContainer::MyMember();
    Tell(Said(me && me->RaidPoint > 0 ? "The raid is over. \"Take your reward\" stands in the menu now."
                                      : "The raid is over. Who beats none of its monsters gets nothing."));
}

// Who leaves its window for an offer of the shop finds no way back to it.
void Terminal::TellGiftOfDay() {
    const bool isOpen = Windows::IsOpen("GUI_EventWeekPopup");
    if (std::exchange(m_isGiftOpen, isOpen) && !isOpen && User::AttendanceContainer().HasNewMark())
        Tell(Said("The gift of this day still waits for you: \"Events\", then \"Daily gifts\"."));
}

// Many a touch brings something without another word.
void Terminal::TellItems() {
    if (!StageManager::IsInGame() || !RuntimeData::NetDataStateInfo.GameStarted) return m_items.reset();
    std::map<std::uint64_t, std::int64_t> items;
    for (const auto& [id, item] : User::InventoryContainer().Repository()) items[id.ContentID()] += item->ServerCount;
    for (const auto& [id, piece] : User::EquipInventoryContainer().Repository()) {
        if (piece->IsCommanderEquip) ++items[id.ContentID()];  // heroes bring theirs along
    }
    for (const auto& [content, count] : items) {
        const std::int64_t more = m_items ? count - (*m_items)[content] : 0;
        if (more < 1) continue;
        const ObjID item(content);
        const std::string piece = item.Category() == EnumCategory::Equipment
                                      ? Util::GetEquipmentName(static_cast<std::int64_t>(item.KIND()))
                                      : "";
        Tell(*Format(Said("For your bag: {0} {1}"), OneLine(piece.empty() ? Util::GetNameFrom(item) : piece), more));
    }
    for (const auto& [content, count] : m_items.value_or(items)) {  // what it has taught him, nobody else tells
        const auto* const row = COMMON_ITEM_INFO::Instance().GetTABLE(ObjID::GetKIND(content));
        if (items[content] < count && row && row->Type == EnumItemType::STATICBUFF)
            Tell(OneLine(InventoryContainer::GetItemName(ObjID(content)) + ": " +
                         InventoryContainer::GetItemNameDesc(ObjID(content))));
    }
    m_items = std::move(items);
}

// Each level begins at 0 again.
static std::int64_t ExperienceBetween(int level, int next) {
    std::int64_t all = 0;
    for (; level < next; ++level) {
        const auto* const row = COMMON_COMMANDER_INFO::Instance().GetTABLE(level);
        all += row ? row->ExperiencePointMAX : 0;
    }
    return all;
}
// Such as what is paid for a mission, which only flies to the counters.
void Terminal::TellSupplies() {
    if (!StageManager::IsInGame() || !RuntimeData::NetDataStateInfo.GameStarted) {
        m_enteredAt = frame().realTime;
        return m_supplies.reset();
    }
    std::map<std::uint64_t, std::int64_t> supplies;
    std::string gain;
    const int level = User::UserLevel(), levelBefore = std::exchange(m_level, level);
    const std::int64_t gems = PaymentManager::CurCoin(), gemsBefore = std::exchange(m_gems, gems);
    constexpr double kComing = 10;  // seconds, in which those of another commander may still be known
    if (gemsBefore > 0 && gems > gemsBefore && frame().realTime > m_enteredAt + kComing)
        gain = Said("Gems") + " " + Util::WholeAmount(gems - gemsBefore);
    for (const auto& [id, resource] : User::ResourcePointContainer().Repository()) {
        if (resource->Kind() == EnumResourcePoint::VIPPoint) continue;  // they begin anew with each level
        supplies[id] = resource->Count;
        std::int64_t more = m_supplies ? resource->Count - (*m_supplies)[id] : 0;
        if (m_supplies && resource->Kind() == EnumResourcePoint::CommanderExperiencePoint)
            more += ExperienceBetween(levelBefore, level);
        const std::string name = more > 0 ? OneLine(Util::GetNameFrom(resource->Kind())) : "";
        const bool comesBack = COMMON_COMMANDER_POINT::Instance().GetTABLE(static_cast<std::int64_t>(resource->Kind()));
        if (name.empty() || comesBack) continue;  // nobody sees these points, or they grow with time
        const std::string told = name + " +" + Util::WholeAmount(more);  // by what he has used
        if (std::ranges::find(m_news, InOwnWriting(told)) != m_news.end()) continue;
        gain += *Format("{0}{1} {2}", gain.empty() ? "" : ", ", name, Util::WholeAmount(more));
    }
    m_supplies = std::move(supplies);
    if (!gain.empty()) Tell(*Format(Said("You get {0}"), gain));
}

// Such as how a fight has ended. Older ones come whenever he reads on.
void Terminal::TellMails() {
    if (!m_isAtHome) return;
    for (const auto& [id, mail] : User::MailContainer().Repository()) {
        const bool isNew = -RealTimer::GetTimeSpanFrom(mail->BeginTime * 1000) < 10s;
        if (!isNew || !m_mails.insert(id).second) continue;
        std::string name = OneLine(mail->GetTitle());
        if (const std::string about = OneLine(mail->GetSubTitle()); !about.empty()) name += " | " + about;
        Tell(*Format(Said("New in your mail: {0}"), name));
    }
}

// Where he is

void Terminal::CheckHome() {
    const bool isHere = StageManager::IsCurrentStage(StageType::StageField) ||  // he plays on there
                        StageManager::IsCurrentStage(StageType::StageTerritory);
    m_isAtHome = isHere && StageManager::IsInGame() && StageManager::IsUpdateState() &&
                 RuntimeData::NetDataStateInfo.GameStarted;
}

// What keeps the client where it is, when for long nothing has changed.
static std::string WhyStuck() {
    const auto works = StartCoWorker::Instance().GetWorkerList();
    for (const auto& [name, waitsFor, failure] : works) {
        if (!failure.empty()) return *Format(Said("{0} failed: {1}"), name, failure);
    }
    for (const auto& [name, waitsFor, failure] : works) {
        const bool isOthersFault = std::ranges::find(works, waitsFor, &StartCoWorker::WorkState::name) != works.end();
        if (!waitsFor.empty() && !isOthersFault) return *Format(Said("{0} waits for {1}"), name, waitsFor);
    }
    return *Format(Said(RuntimeData::NetDataStateInfo.GotUserContentsInfo ? "{0} waits for the start of the game"
                                                                          : "{0} waits for the player's data"),
                   StageManager::GetStageName());
}
void Terminal::CheckStuck() {
    constexpr double kPatience = 30;                                     // seconds
    const bool hasJustTyped = frame().realTime < m_typedAt + kPatience;  // nothing is asked until that is answered
    if (m_isAtHome || IsAsking() || hasJustTyped || SecondsWithoutChange() < kPatience) return m_stuck.clear();
    if (m_stuck.empty()) Print("stuck", m_stuck = WhyStuck());
}
bool Terminal::HasChoices() const {
    const bool isAway = !Field::FieldTaskContainer().GetMyData().empty();  // his troops, and he waits for them
    // What only changes beside him, such as new reports, is shown when he looks again.
    const bool isShown = m_shape == m_shownShape || (m_isSettled && FrontOf(m_seen) == m_shownFront);
    return !isAway && !m_isAwaited && !m_offered.empty() && isShown;
}
static bool IsFighting() {
    return StageManager::IsCurrentStage(StageType::StageBattle) && !BattleManager::IsPauseBattle() &&
           BattleManager::CombatState() != EnumCombatState::Done;
}
bool Terminal::IsAsking() const {
    const GUIScene* const scene = GUIScene::Instance();
    // Films and battles go on by themselves: their buttons may be left alone.
    const bool goesOn = (scene && scene->IsDisplayOpened<GUI_VideoBack>()) || IsFighting();
    return HasChoices() && !m_seen.isMainScreen && !goesOn;
}

// What he types

const Terminal::Command Terminal::kCommands[] = {
    {"help", "", "this list", &Terminal::Help},
    {"look", "", "what is in front of you once more; an empty line does the same", &Terminal::Look},
    {"back", "", "the phone's own button: it closes most windows; where none is open it asks whether to leave the game",
     &Terminal::Back},
    {"buy", "NUMBER", "something from the shop; without a number it tells what there is", &Terminal::Buy},
    {"listen", "", "for developers: each effect and sound that begins", &Terminal::Listen},
    {"details", "", "for developers: all that the client goes through", &Terminal::Details},
    {"example", "NAME", "a demonstration for developers", &Terminal::ShowExample},
};
void Terminal::Help(std::string_view) {
    Print("help", Said("Type the number of what you want to touch, or its words. There is also:"));
    for (const Command& command : kCommands) {
        Print("", *Format("{0,-12} {1}", Said(command.name) + " " + Said(command.arguments), Said(command.help)));
    }
    Print("", Said("/DebugOn     opens the developers' menu, /DebugOff closes it"));
    Print("", Said("Ctrl-C       ends the game, Ctrl-Z lets it wait until you type fg"));
    m_hasHeard = true;
}
void Terminal::ShowAgain() {
    m_shownShape.clear();
}
void Terminal::Look(std::string_view) {
    m_isLooking = true;
    ShowAgain();
}
void Terminal::Back(std::string_view) {
    // The key doesn't reach the orders of what he has touched on the map: he would be asked whether to leave. And it
    // would close the window of a hint, too.
    for (const SeenPart& part : m_seen.parts) {
        const auto close = std::ranges::find_if(part.things, [](const Thing& thing) {
            return thing.ownName == "close the menu" || thing.ownName.ends_with("btn_TooltipBg");
        });
        if (close == part.things.end()) continue;
        m_touchedWords = Said("back");
        return Touch(*close);
    }
    // A story only goes on, and the key would reach what lies below a film that has just begun.
    const std::vector<Thing> ways = m_seen.parts.empty() ? std::vector<Thing>() : m_seen.parts.front().things;
    const auto isOnlyWay = [](const Thing& thing) {
        return thing.name == Said("Go on") || thing.ownName == "Button_Close";
    };
    if (FrontWindow(m_seen) > 0 && ways.size() == 1 && isOnlyWay(ways[0])) {
        m_touchedWords = Said("back");
        return Touch(ways[0]);
    }
    // What he has drawn stays when the key is pressed first, though nothing more is to come.
    const auto* const drawn =
        GUIScene::Instance() ? GUIScene::Instance()->GetDisplay<GUI_GachaResultWindow>() : nullptr;
    const auto isEnd = [&](const Thing& thing) { return drawn && thing.object == &drawn->btn_OK->object(); };
    if (const auto end = std::ranges::find_if(ways, isEnd); end != ways.end()) {
        m_touchedWords = Said("back");
        return Touch(*end);
    }
    // He may mean a window that has just closed by itself, or after an order. One that he has just touched may be
    // coming.
    constexpr double kComing = 1.5;  // seconds
    const bool isComing = m_frontChangedAt <= m_touchedAt && frame().realTime < m_touchedAt + kComing;
    const bool isAnythingOpen = std::ranges::any_of(m_seen.parts, &SeenPart::window);
    m_isLeaving = isComing && !isAnythingOpen;
    if (m_isLeaving) return;
    // Between two places the key would ask whether to leave the game.
    if (m_seen.parts.empty() && RuntimeData::NetDataStateInfo.GameStarted && !IsFighting())
        return Tell(Said("One moment: the next place is loaded ..."));
    constexpr double kReading = 5;  // seconds
    const auto goneAt = std::exchange(m_goneAt, {});
    if (m_isAtHome && !isAnythingOpen && goneAt && frame().realTime < *goneAt + kReading)
        return Tell(Said("That window has closed meanwhile."));
    if (m_isAtHome && !isAnythingOpen && !std::exchange(m_isToldOfLeaving, true)) {
        const bool isOnMap = m_seen.isMainScreen && StageManager::IsCurrentStage(StageType::StageField);
        return Tell(Said(
            isOnMap ? "You are on the field map. \"Back home\" leads to your base; \"back\" once more asks whether to "
                      "leave the game."
                    : "Nothing is open. \"back\" once more asks whether to leave the game."));
    }
    m_whyNothing = Said("\"back\" doesn't work here: touch one of these things.");
    if (IsFighting()) Tell(Said("The fight goes on. \"Pause\" stops it, and leads out of it."));
    GoBack();
}
void Terminal::Details(std::string_view) {
    m_changes.areTold = !m_changes.areTold;
    Tell(Said(m_changes.areTold ? "You are told all that the client goes through." : "No more details."));
}
void Terminal::Listen(std::string_view) {
    m_changes.arePlayingTold = !m_changes.arePlayingTold;
    Tell(Said(m_changes.arePlayingTold ? "You hear each effect and sound." : "You hear nothing more."));
}
void Terminal::ShowExample(std::string_view words) {
    Example::Run(words, m_print);
    m_hasHeard = true;
}

void Terminal::Buy(std::string_view wanted) {
    std::vector<std::string> goods;
    bool isSold = false;
    const int number = ParseNumber<int>(wanted).value_or(0);
    const auto add = [&](const ShopProduct& product) {
        const auto [title, price] = PaymentManager::GetProductTitleAndPrice(product.PackageKind);
        const std::string whole = InOwnWriting(price) + (product.IsUseCoin ? " " + Said("gems") : "");
        std::string offer = *Format(Said("{0} {1} for {2},"), product.PackageKind, title, whole);
        const bool isNew = std::ranges::find(goods, offer) == goods.end();  // several tabs may have it
        if (isNew) goods.push_back(std::move(offer));
        if (product.PackageKind != number) return;
        isSold = true;
        m_price = Said("for") + " " + whole;
    };
    if (m_isAtHome && PaymentManager::ReadyStore()) {
        for (const auto& tab : PaymentManager::Instance().m_ShopTabInfos) {
            for (const auto& package : PaymentManager::PackageShop().GetPackageListByGroups(tab._groups)) add(*package);
        }
        for (const auto& product : PaymentManager::MonthlyShop().GetList()) {
            if (product->CanBuy()) add(*product);
        }
    }
    if (isSold && MessageBox::Exists()) return Tell(Said("First answer what this window asks."));  // it lies above all
    if (isSold && Util::OfferCoupons(number)) return;
    if (isSold) return Util::ShowPackagePurchaseCheckBox(number);
    if (goods.empty()) return Tell(Said("The shop is closed. It opens once you are at home."));
    goods.back().back() = '.';
    Lines lines;
    Put(lines, "shop", goods);
    for (const std::string& line : lines) m_print(line);
    m_hasHeard = true;
}

static bool IsLetterAt(std::string_view text, std::size_t at) {
    const auto letter = static_cast<unsigned char>(at < text.size() ? text[at] : ' ');
    return letter >= 0x80 || std::isalnum(letter);
}
static bool HasWords(std::string_view name, std::string_view words) {
    const std::string small = ToLowerCase(name);
    const std::size_t at = small.find(words);
    return at != std::string::npos && !(at > 0 && IsLetterAt(small, at - 1)) && !IsLetterAt(small, at + words.size());
}
static bool IsPriceIn(std::string_view name, std::string_view words) {  // "gems" in "Buy it for 120 gems"
    constexpr std::string_view kMoney[] = {"gems", "gold", "dollars"};
    const std::string small = ToLowerCase(name);
    const std::size_t at = small.find(" " + std::string(words));
    return std::ranges::any_of(kMoney, [&](std::string_view unit) { return words == ToLowerCase(Said(unit)); }) &&
           at != small.npos && at > 0 && std::isdigit(static_cast<unsigned char>(small[at - 1]));
}
static std::string_view WithoutGuild(std::string_view name) {  // "[ORC]Kim"
    return name.starts_with('[') ? name.substr(name.find(']') + 1) : name;
}
// By its whole name, or by how that begins: "Battle" is "Battle | 1 / 3", too. Only then by what the code calls it.
// "Day 1" is "2 | Day 1" if no other has these words. What costs gold is only meant when nothing else is.
static const Thing* FindIn(const std::vector<const Thing*>& things, std::string_view words) {
    const std::string small = ToLowerCase(words);
    const auto begins = [&](const Thing* thing) {
        const std::string_view name =
            words.starts_with('[') ? std::string_view(thing->name) : WithoutGuild(thing->name);
        return !IsLetterAt(name, words.size()) && ToLowerCase(name).starts_with(small);
    };
    auto found = std::ranges::find_if(things, [&](const Thing* thing) { return ToLowerCase(thing->name) == small; });
    if (found == things.end()) {  // "Players (chosen)" before others that begin so
        const std::string marked = small + " (" + ToLowerCase(Said("chosen")) + ")";
        found = std::ranges::find_if(things, [&](const Thing* thing) { return ToLowerCase(thing->name) == marked; });
    }
    const auto isUnwritten = [&](const Thing* thing) {  // "Write" below a name that stands there already
        return begins(thing) && thing->isUnwritten;
    };
    if (found == things.end()) found = std::ranges::find_if(things, isUnwritten);
    const auto isFree = [&](const Thing* thing) { return begins(thing) && !HasWords(thing->name, "gold"); };
    if (found == things.end()) found = std::ranges::find_if(things, isFree);
    if (found == things.end()) found = std::ranges::find_if(things, begins);
    if (found == things.end()) found = std::ranges::find(things, words, &Thing::ownName);
    const std::string write = *Format(Said("Write {0}"), "");
    const auto has = [&](const Thing* thing) {  // where he has written it, or it is a price, it is no name
        return HasWords(thing->name, small) && !thing->name.starts_with(write) && !IsPriceIn(thing->name, small);
    };
    const auto isAnother =
        [&](const Thing* thing) {  // "Summoned crawler (5 km)" and "Summoned crawler (7 km)" are alike
            const auto nameOf = [](const Thing* each) {
                return std::string_view(each->name).substr(0, each->name.find(" ("));
            };
            return has(thing) && nameOf(thing) != nameOf(*found);
        };
    if (found == things.end()) {
        found = std::ranges::find_if(things, has);
        if (std::ranges::any_of(things, isAnother)) found = things.end();
    }
    const auto isShortened = [&](const Thing* thing) {  // "Forgotten lab"
        return ToLowerCase(WithoutGuild(thing->name)).starts_with(small) && !HasWords(thing->name, "gold");
    };
    constexpr std::size_t kTelling = 4;  // letters
    const bool isTelling = found == things.end() && small.size() >= kTelling;
    if (isTelling && std::ranges::count_if(things, isShortened) == 1) found = std::ranges::find_if(things, isShortened);
    return found == things.end() ? nullptr : *found;
}
static const Thing* FindIn(const std::vector<Thing>& things, std::string_view words) {
    std::vector<const Thing*> seen;
    for (const Thing& thing : things) seen.push_back(&thing);
    return FindIn(seen, words);
}
// A list may have moved on since he read it: its next row then has the buttons of the one before.
const Thing* Terminal::FindRow(const Thing& offered) const {
    const Thing* elsewhere = nullptr;
    for (const SeenPart& part : m_seen.parts) {
        for (const SeenRow& row : part.rows) {
            const std::string name = NameOfRow(row);  // which may say more by now, such as "taken"
            if (offered.row.empty() || !(name.starts_with(offered.row) || offered.row.starts_with(name))) continue;
            for (const Thing& thing : row.things) {
                if (thing.object == offered.object && thing.ownName == offered.ownName) return &offered;
                if (!elsewhere && thing.name == offered.name) elsewhere = &thing;
            }
        }
    }
    return elsewhere;
}
// "Fight Sven": the button, and what stands beside it in only one row.
static const Thing* FindBeside(const Seen& seen, std::string_view words) {
    std::vector<const Thing*> found;
    for (std::size_t end = words.find(' '); end != words.npos && found.empty(); end = words.find(' ', end + 1)) {
        const std::string button = ToLowerCase(words.substr(0, end)), row = ToLowerCase(words.substr(end + 1));
        for (const SeenPart& part : seen.parts) {
            for (const SeenRow& each : part.rows) {
                const auto isIt = [&](const Thing& thing) {
                    return !IsLetterAt(thing.name, button.size()) && ToLowerCase(thing.name).starts_with(button);
                };
                const auto thing =
                    HasWords(each.text, row) ? std::ranges::find_if(each.things, isIt) : each.things.end();
                if (thing != each.things.end()) found.push_back(&*thing);
            }
        }
    }
    return found.size() == 1 ? found[0] : nullptr;
}
// Who types one as soon as a list has moved on means the row that had it before, if that is still there.
const Thing* Terminal::FindNumber(std::size_t number) const {
    constexpr double kReading = 1;  // seconds
    const auto find = [&](const std::vector<Thing>& things) {
        return number > 0 && number <= things.size() ? FindRow(things[number - 1]) : nullptr;
    };
    const bool hasMoved = frame().realTime < m_renumberedAt + kReading;
    if (const Thing* const before = hasMoved ? find(m_offeredBefore) : nullptr) return before;
    if (const Thing* const now = find(m_offered)) return now;
    return number > 0 && number <= m_offered.size() ? &m_offered[number - 1] : nullptr;
}
const Thing* Terminal::Find(std::string_view words) const {
    if (const auto number = ParseNumber<std::size_t>(words)) return FindNumber(*number);
    std::vector<const Thing*> things;
    for (const SeenPart& part : m_seen.parts) {
        for (const SeenRow& row : part.rows) {
            for (const Thing& thing : row.things) things.push_back(&thing);
        }
        for (const Thing& thing : part.things) things.push_back(&thing);
    }
    const Thing* const found = words.empty() ? nullptr : FindIn(things, words);
    if (found || words.empty()) return found;
    const std::string name = ToLowerCase(WithoutClocks(words));  // one that he has read has gone on since
    const auto isIt = [&](const Thing* thing) { return ToLowerCase(WithoutClocks(thing->name)) == name; };
    const auto later = name == ToLowerCase(words) ? things.end() : std::ranges::find_if(things, isIt);
    return later == things.end() ? FindBeside(m_seen, words) : *later;
}
bool Terminal::Offers(std::string_view thing) const {
    return !m_isAwaited && !HasCome() && Find(thing);
}

static bool IsGone(std::string_view subject) {  // the first thing there, which was his
    const auto content = ParseNumber<std::uint64_t>(subject.substr(0, subject.find(' ')));
    const EnumCategory category = content ? ObjID::GetCategory(*content) : EnumCategory();
    const bool isHeld = category == EnumCategory::Item || category == EnumCategory::Package;
    return isHeld && User::InventoryContainer().GetItemCount(*content) == 0;
}
// Once a thing is used up, the same button is about the next one. Who touches it again, and nothing else before, meant
// the first, also when he could have read by then what came in its place.
bool Terminal::IsAnotherNow(const Thing& thing) const {
    return thing.ownName == m_touched && (SubjectOf(m_seen) != m_subject || IsGone(m_touchedSubject));
}
// Its last number, as in "and pay: Food 900, now 500". None: the button tells no price.
static std::optional<std::int64_t> PriceOf(const Thing& thing) {
    const std::string_view button = thing.name;
    if (HasWords(button, ToLowerCase(Said("for free")))) return 0;
    const bool isPaid = HasWords(button, ToLowerCase(Said("for"))) || thing.ownName.ends_with("btn_buy");
    std::string digits;
    for (std::size_t i = button.size(); isPaid && i-- > 0;) {
        const auto letter = static_cast<unsigned char>(button[i]);
        if (std::isdigit(letter)) digits.insert(digits.begin(), button[i]);
        if (letter == ':' && !digits.empty()) return std::nullopt;  // a clock
        if (!std::isdigit(letter) && !digits.empty() && letter != ',' && letter != '.') break;
    }
    return ParseNumber<std::int64_t>(digits);
}
// The next one of its kind may come with another price while he still reads the old one.
bool Terminal::IsDearerNow(const Thing& thing) const {
    if (m_seen.isMainScreen) return false;  // nothing is sold there
    const auto isIt = [&](const Thing& each) { return each.object == thing.object && each.ownName == thing.ownName; };
    const auto shown = std::ranges::find_if(m_offered, isIt);
    if (shown == m_offered.end()) return false;
    std::optional<std::int64_t> price;
    for (const SeenPart& part : m_seen.parts) {
        for (const Thing& now : part.things) price = isIt(now) ? PriceOf(now) : price;
        for (const SeenRow& row : part.rows) {
            for (const Thing& now : row.things) price = isIt(now) ? PriceOf(now) : price;
        }
    }
    // Who touches it twice can hardly have read a new price.
    constexpr double kTwice = 2;  // seconds
    const bool isAgain = thing.ownName == m_touched && frame().realTime < m_touchedAt + kTwice && m_touchedPrice;
    const auto known = isAgain || m_wanted ? m_touchedPrice : PriceOf(*shown);  // or the touch has waited
    return known && price > known;
}
static std::string ShortName(std::string_view name) {
    const std::size_t end = name.find(" | ");
    const bool isClock = end != name.npos && name.find_first_not_of("0123456789:") >= end;  // "00:05 | Lv.3 Crawler"
    return isClock ? ShortName(name.substr(end + 3)) : std::string(name.substr(0, end));
}
bool Terminal::RefusesPrice(const Thing& thing) {
    if (!IsDearerNow(thing)) return false;
    m_touchedPrice.reset();
    Tell(Said("It costs more by now."));
    ShowAgain();
    return true;
}
void Terminal::Touch(const Thing& thing) {
    m_isToldOfLeaving = false;
    if (RefusesPrice(thing)) return;
    if (std::exchange(m_warning, thing.warning) != thing.warning && !thing.warning.empty())
        return Tell(thing.warning + " " + Said("Touch it once more if you want that."));
    if (!AsksToPay(m_seen) && !m_seen.parts.empty()) m_price = PriceOn(thing, m_seen);
    if (IsAnotherNow(thing)) {
        const bool isUsedUp = IsGone(std::exchange(m_touchedSubject, {}));
        Tell(*Format(
            Said(isUsedUp ? "The last of it is used up, and \"{0}\" is about the next thing. Touch it once more if you "
                            "want that."
                          : "\"{0}\" is about something else by now. Touch it once more if you want that."),
            ShortName(thing.name)));
        return ShowAgain();
    }
    constexpr double kSoon = 6;  // seconds, in which the same order may still be on its way
    const bool isSoAgain =
        thing.ownName == m_touched && thing.object == m_touchedObject && frame().realTime < m_touchedAt + kSoon;
    m_touchedObject = thing.object;
    m_touchedAt = frame().realTime;
    m_touched = thing.ownName;
    m_touchedSubject = SubjectOf(m_seen);
    if (IsGone(m_touchedSubject)) m_touchedSubject.clear();  // he looked at it before he bought it
    m_touchedPrice = PriceOf(thing);
    const bool isChosen =
        thing.name.ends_with("| " + Said("chosen")) || thing.name.ends_with("(" + Said("chosen") + ")");
    m_whyNothing = isChosen ? Said("It is chosen already.")
                            : std::string(WhyNothing(std::string_view(m_touched).substr(m_touched.rfind('/') + 1)));
    if (m_touched.find("GradeUpSkills") != m_touched.npos)
        m_whyNothing =
            Said(thing.name.ends_with("| " + Said("closed")) ? "A higher grade opens it." : "You see it already.");
    if (thing.name.ends_with("(" + Said("used by itself") + ")"))
        m_whyNothing = Said("You choose the moment once skills aren't used by themselves.");
    if (RuntimeData::IsInAwayServer() && thing.name == Util::Text("GUILD_POPUP_VIP_BUTTON_02"))  // it has no shop
        m_whyNothing = Util::Text("E_SERVER_INVASION_NOT_AVAILABLE_IN_PROGRESS");
    const auto isOpen = [&](const SeenPart& part) {  // on the map, and he touches it again, or what stands before it
        return part.about == "orders" && !part.title.empty() && (isSoAgain || thing.name.starts_with(part.title));
    };
    if (std::ranges::any_of(m_seen.parts, isOpen)) m_whyNothing = Said("What you can do there stands above.");
    const auto isFarAway = [&](const SeenPart& part) {
        return std::ranges::any_of(part.things, [&](const Thing& each) {
            return each.ownName == "See it from nearby" && each.object == thing.object;
        });
    };
    if (std::ranges::any_of(m_seen.parts, isFarAway))
        m_whyNothing = Said("From far away you only look at places: \"See it from nearby\" first.");
    const auto offers = [&](std::string_view button) {
        const auto isIt = [&](const Thing& each) { return each.ownName.find(button) != std::string::npos; };
        return std::ranges::any_of(m_seen.parts,
                                   [&](const SeenPart& part) { return std::ranges::any_of(part.things, isIt); });
    };
    if (m_whyNothing == WhyNothing({}) && offers("input_xPos"))
        m_whyNothing = Said("Write X and Y of a place on the map.");
    if (offers("btnGradeUpOk") && m_touched.find("GradeUpSkills") == m_touched.npos)
        m_whyNothing = Said("\"Go on\" first.");  // he sees what a new grade brings
    m_wanted = thing;
    m_isWantedAgain = isSoAgain;
    TryTouch();
}
static bool Has(const Seen& seen, const auto& isIt) {
    return std::ranges::any_of(seen.parts, [&](const SeenPart& part) {
        return std::ranges::any_of(part.things, isIt) || std::ranges::any_of(part.rows, [&](const SeenRow& row) {
                   return std::ranges::any_of(row.things, isIt);
               });
    });
}
static bool IsThere(const Thing& thing, const Seen& seen) {
    return Has(seen, [&](const Thing& each) { return each.object == thing.object && each.ownName == thing.ownName; });
}
// A second touch would close what the first has opened above the thing.
static bool LiesBelow(const Thing& thing, const Seen& seen) {
    return !seen.parts.empty() && seen.parts.front().window != 0 && !IsThere(thing, seen);
}
// A touch would only close what has come above it, perhaps unread.
bool Terminal::StoodThereBefore(const Thing& thing) const {
    const int window = FrontWindow(m_seen);
    if (window <= 0 || m_seen.isBlocked || IsThere(thing, m_seen))
        return false;  // nobody leaves the wait for an answer
    const auto isIt = [&](const Thing& each) { return each.object == thing.object && each.ownName == thing.ownName; };
    return std::any_of(m_offeredIn.lower_bound(0), m_offeredIn.lower_bound(window),
                       [&](const auto& below) { return std::ranges::any_of(below.second.things, isIt); });
}
void Terminal::TellToLeave(const Thing& thing) {
    Tell(*Format(Said("First leave this window: \"{0}\" stood there before it came."), ShortName(thing.name)));
}
static constexpr std::string_view kGone = "You can't reach it: it is gone, or something lies above it.";
void Terminal::TellToWait() {
    if (std::exchange(m_isToldToWait, true)) return;
    const bool isLoading = !m_seen.isPlaying && (m_seen.parts.empty() || IsLeavingPlace());
    Print("*", Said(m_seen.isBlocked && !GameFlow::IsInFilm() ? "One moment: the server is asked ..."
                    : isLoading                               ? "One moment: the next place is loaded ..."
                                                              : "One moment: this plays to its end ..."));
}
static const GUI_DirectingGachaWindow* Draws() {
    const GUIScene* const scene = GUIScene::Instance();
    return scene ? scene->GetDisplay<GUI_DirectingGachaWindow>() : nullptr;
}
// The window of draws overlooks touches until it has unfolded again.
static bool StillUnfolds(const Thing& thing) {
    const auto* const draws = Draws();
    if (!draws || draws->TakesDraws()) return false;
    for (std::size_t panel = 0; panel < draws->listGachaButton.size(); ++panel) {
        const auto& buttons = draws->listGachaButton[panel].listButton;
        for (std::size_t i = 0; i < buttons.size(); ++i) {
            if (thing.object == &buttons[i].btnGacha->object()) return true;
        }
    }
    return false;
}
// So does a market where goods give way to others.
static bool StillRenews(const Thing& thing) {
    const GUIScene* const scene = GUIScene::Instance();
    const auto renews = [&](const auto* market) { return market && market->stall.IsRenewing(thing.object); };
    return scene &&
           (renews(scene->GetDisplay<GUI_MarketWindow>()) || renews(scene->GetDisplay<GUI_GlobalPvPMarketWindow>()));
}
// Such as a mission whose place another one has taken.
static bool HasGivenWay(const Thing& thing, const Seen& seen) {
    return std::ranges::any_of(seen.parts, [&](const SeenPart& part) {
        return std::ranges::any_of(part.things, [&](const Thing& now) {
            return now.object == thing.object && now.ownName == thing.ownName && now.subject != thing.subject;
        });
    });
}
// Many windows hold all touches while they come in, so the finger waits a little.
void Terminal::TryTouch() {
    constexpr double kReaction = 1, kPatience = 8;  // seconds; some play a scene first
    if (!m_wanted) return;
    if (m_isWantedAgain && LiesBelow(*m_wanted, LookAround())) {
        m_wanted.reset();
        return ShowAgain();
    }
    const double now = frame().realTime;
    if (StoodThereBefore(*m_wanted)) {
        if ((m_seen.isTyping || m_seen.isPlaying) && now < m_typedAt + kPatience) return;  // it may go by itself
        TellToLeave(*m_wanted);
        return m_wanted.reset();
    }
    const bool isHeld = Util::IsBlockedInput() && now < m_typedAt + kPatience;
    const bool isArriving = m_seen.isMainScreen && SceneChangeManager::IsChanging();
    const bool isRenewing = StillRenews(*m_wanted);  // which is over in a moment
    const bool isEarly =
        IsFingerDown() || ((isArriving || isRenewing || StillUnfolds(*m_wanted)) && now < m_typedAt + kPatience);
    if (!isEarly && now > m_typedAt && RefusesPrice(*m_wanted)) return m_wanted.reset();
    if (HasGivenWay(*m_wanted, m_seen)) {
        Tell(Said("Another mission stands there by now."));
        ShowAgain();
        return m_wanted.reset();
    }
    const TimeSpan sentBefore = NetGame::Instance().LastSentGameTime();
    const bool isTouched = !isEarly && Thing(*m_wanted).touch();
    const bool goesOn = m_seen.isTyping || m_seen.isPlaying;
    const bool isCovered = goesOn && IsThere(*m_wanted, m_seen) && now < m_typedAt + kPatience;
    if (isEarly || (!isTouched && (isHeld || isCovered || WakesScreen()))) {
        if (now > m_typedAt + kReaction && !isRenewing) TellToWait();
        return;
    }
    // What plays may have come to its end.
    const bool leaves = Leaves(*m_wanted) || m_wanted->ownName == "showAll" || m_wanted->ownName == "btnSkip";
    if (isTouched) m_again = m_wanted;
    if (isTouched) m_sentBefore = sentBefore;
    m_hasHeard = false;  // what came while it waited is no answer to it
    m_unread = isTouched && m_shape != m_shownShape ? FrontOf(m_seen) + WithoutClocks(WordsOf(m_seen)) : "";
    if (now > m_typedAt && m_shape == m_shownShape)
        ShowChangedNumbers();  // it has waited, and they are no answer to it
    const bool unlocks = m_wanted->name.ends_with("| " + Said("touch it to open it"));
    if (isTouched && m_wanted->slide) m_slider = m_wanted;
    m_wanted.reset();
    const bool seesWhereHeIs = m_renumberedAt > m_typedAt && m_shape == m_shownShape;
    m_isAwaited = true;
    m_typedAt = now;
    if (!isTouched && leaves && seesWhereHeIs) return void(m_hasHeard = true);  // that is all he wanted
    if (!isTouched && leaves && m_shape == m_shownShape) return Tell(Said("That window closes by itself."));
    if (!isTouched && (leaves || goesOn)) return ShowAgain();  // it has begun by itself
    const int front = FrontWindow(m_seen);                     // below 0 the phone asks, and the window is still there
    const bool hasClosed = front >= 0 && front < m_numberedWindow;
    if (!isTouched) return Tell(Said(hasClosed ? "That window has closed meanwhile." : kGone));
    if (unlocks) Tell(Said("It is open now."));
    const Ref<SceneObject> touched = UiCamera::selectedObject;
    if (m_slider || (touched && touched->get<Input>())) Tell(Said("Type it now."));
}
// Buttons that hide while nobody touches anything are still there for who reads slowly.
bool Terminal::WakesScreen() {
    constexpr double kComing = 1.5;  // seconds
    const double now = frame().realTime;
    if (now < m_wokenAt + kComing) return true;
    if (m_wokenAt > m_typedAt) return false;
    for (const SeenPart& part : m_seen.parts) {
        const auto screen = std::ranges::find(part.things, "touch", &Thing::ownName);
        if (screen == part.things.end() || m_wanted->ownName == "touch") continue;
        m_wokenAt = now;
        return Thing(*screen).touch();
    }
    return false;
}
// A field may take another number than he has typed, and a window may have come above it since he touched it.
void Terminal::TellWritten(std::string_view typed, std::string_view before, std::string_view now,
                           const SceneObject* field) {
    const auto wanted = ParseNumber<std::int64_t>(typed), taken = ParseNumber<std::int64_t>(now);
    if (taken && taken == wanted && before == now) return Tell(*Format(Said("It was {0} already."), *taken));
    if (!taken && typed == before && before == now) return Tell(Said("It stands there already."));
    if (!taken || taken == wanted) {
        const bool isSeen = Has(m_seen, [&](const Thing& thing) { return thing.object == field; });
        if (!isSeen) Tell(*Format(Said("\"{0}\" is written in the window below this one."), OneLine(now)));
        return;
    }
    const bool stays = !wanted || before == now;  // some take nothing instead of the most
    Tell(stays ? *Format(Said("\"{0}\" isn't possible here: it stays {1}."), OneLine(typed), *taken)
               : *Format(Said(*taken < *wanted ? "{0} is the most that is possible here."
                                               : "{0} is the least that is possible here."),
                         *taken));
}
void Terminal::Press(std::string_view typed) {
    typed = Trim(typed);
    const std::string& before = m_wanted ? m_touchedWords : m_sought;
    if (!before.empty() && before != typed)
        Tell(*Format(Said("Nothing came of \"{0}\": you typed the next line too soon."), before));
    const bool hasCome = HasCome();
    // What he has won may have brought a window that he hasn't read yet.
    const bool isUnread = FrontWindow(m_seen) > m_shownWindow &&
                          std::ranges::count(m_seen.parts.front().things, "showAll", &Thing::ownName) == 0;
    const bool isOvertaken = m_isAwaited && m_hasHeard && isUnread;
    m_isAwaited = m_isRenumbered = true;
    m_hasHeard = m_isToldToWait = false;
    m_whyNothing = WhyNothing({});
    m_typedAt = frame().realTime;
    m_sentBefore = NetGame::Instance().LastSentGameTime();
    m_wanted.reset();
    m_again.reset();
    m_isWantedAgain = false;
    m_sought.clear();
    m_isLeaving = false;
    m_toastEnd = EndOfToast();
    const Ref<SceneObject> touched = UiCamera::selectedObject;
    if (Input* const input = touched ? touched->get<Input>() : nullptr) {  // as with the keyboard of a phone
        const bool staysEmpty = typed.empty() && input->value->empty();
        const std::string before = input->value;
        input->value = std::string(typed);
        input->submit();
        input->setSelected(false);
        if (staysEmpty) return Tell(Said("You have written nothing."));
        return TellWritten(typed, before, *input->value, &input->object());
    }
    const std::optional<Thing> slider = std::exchange(m_slider, std::nullopt);
    if (const auto before = slider ? slider->slide(std::nullopt) : std::nullopt) {
        const auto now = slider->slide(ParseNumber<std::int64_t>(typed));
        return TellWritten(typed, std::to_string(*before), std::to_string(*now), slider->object);
    }
    if (typed.empty()) return Look(typed);
    // "More" would be "More food" by now.
    const std::string closed = std::exchange(m_closed, {});
    const Thing* const meant = closed.empty()                    ? nullptr
                               : ParseNumber<std::size_t>(typed) ? Find(typed)
                                                                 : FindIn(m_offered, typed);
    if (meant && !IsThere(*meant, m_seen)) {
        Tell(closed);
        return Look({});
    }
    if (typed.starts_with('/')) {
        if (!DebugTools::HearChat(typed) &&
            ChatUIHelper::Instance().SendChat(Trim(typed.substr(1)), ChatUIHelper::Emoticons::Allowed))
            Tell(Said("It stands in the chat."));
        return;
    }
    const auto space = typed.find(' ');
    const std::string name = ToLowerCase(typed.substr(0, space));
    const std::string_view rest = space == typed.npos ? "" : Trim(typed.substr(space));
    const Thing* const thing = Find(typed);
    const std::string* const grey = FindGrey(typed);
    // "Close" where only "Back" stands.
    const bool leaves =
        !thing && !grey && FrontWindow(m_seen) > 0 &&
        std::ranges::any_of(std::array{"Close", "Leave"}, [&](std::string_view way) {
            return ToLowerCase(typed) == ToLowerCase(way) || ToLowerCase(typed) == ToLowerCase(Said(way));
        });
    const auto* const command = std::ranges::find_if(kCommands, [&](const Command& each) {
        if (leaves) return each.name == "back";
        // "Buy for 100 gems" is a button, also when it has just gone.
        const bool isWhole =
            rest.empty() || each.arguments == "NAME" || (each.arguments == "NUMBER" && ParseNumber<std::int64_t>(rest));
        return isWhole && (each.name == name || Said(each.name) == name);
    });
    // What he sees comes first: "buy" is "Buy for 5 gold". But "back" isn't "Back to work | 3 soldiers", nor "help"
    // "Help all 2", unless he types more of it, and who asks by "buy" what the shop sells pays no dollars.
    constexpr std::string_view kOfTheirOwn[] = {"back", "help", "look"};
    const bool isAsked = command != std::end(kCommands) && space == typed.npos;
    const bool isOfItsOwn = isAsked && (std::ranges::count(kOfTheirOwn, command->name) > 0 ||
                                        (thing && command->name == "buy" && thing->name.find('$') != typed.npos));
    const std::string whole = thing ? thing->name.substr(0, thing->name.find(" | ")) : "";  // "Help | to do: 2"
    const bool isMeant = command == std::end(kCommands) || (thing && ToLowerCase(whole) == ToLowerCase(typed)) ||
                         (thing && !isOfItsOwn && ToLowerCase(thing->name).starts_with(ToLowerCase(typed)));
    // "Learn" is grey, and he doesn't mean "Learn at once for 8 gold".
    const bool isDearer = grey && thing && !ParseNumber<std::size_t>(typed) && HasWords(thing->name, "gold") &&
                          !HasWords(*grey, "gold") && !HasWords(typed, "gold");
    // "Train" is grey, and he doesn't mean "Training ground".
    const bool isLonger = grey && thing && !ParseNumber<std::size_t>(typed) && thing->ownName != typed &&
                          IsLetterAt(WithoutGuild(thing->name), typed.size()) && !IsLetterAt(*grey, typed.size());
    const bool isTouch = thing && isMeant && !isDearer && !isLonger;
    const bool isOther = command != std::end(kCommands) && command->name != "back";
    const bool isBack = !isTouch && command != std::end(kCommands) && !isOther;
    // Who leaves before he is shown what he has drawn never sees it.
    if (const auto* const draws = Draws(); draws && draws->IsFolded() && m_seen.isPlaying && (isTouch || isBack))
        return TellToWait();
    if ((hasCome && (isTouch || !isOther)) || (isOvertaken && isBack)) {  // he means what was there before
        Tell(Said("You have something else in front of you by now."));
        return Look({});
    }
    if (isTouch) {
        m_touchedWords = typed;
        return Touch(*thing);
    }
    if (command != std::end(kCommands)) {
        if (command->name != "back") m_isToldOfLeaving = false;
        return (this->*command->run)(rest);
    }
    if (grey) return Tell(*Format(Said("\"{0}\" can't be touched now."), *grey));
    constexpr double kTwice = 3;  // seconds
    const bool isTypedTwice = typed == m_touchedWords && m_typedAt < m_touchedAt + kTwice;
    if (isTypedTwice) return ShowAgain();  // he sees what the first touch has brought
    m_sought = typed;
}
const std::string* Terminal::FindGrey(std::string_view words) const {
    const std::string* dearer = nullptr;  // what costs gold is only meant when nothing else is
    for (const SeenPart& part : m_seen.parts) {
        for (const std::string& grey : part.grey) {
            if (!ToLowerCase(grey).starts_with(ToLowerCase(words))) continue;
            if (!HasWords(grey, "gold")) return &grey;
            if (!dearer) dearer = &grey;
        }
    }
    return dearer;
}
// What he names may stand in a part of a list that isn't in view.
bool Terminal::LeafTo(std::string_view words) {
    std::set<UISheet*> lists;
    for (const SeenPart& part : m_seen.parts) {
        for (const Thing& thing : part.things) {
            if (thing.ownName == "Up the list" || thing.ownName == "Down the list")
                lists.insert(thing.object->get<UISheet>());
        }
    }
    for (UISheet* const list : lists) {
        const float across = list->GetViewPositionHorizontal(), down = list->GetViewPositionVertical();
        const auto leaf = [&](int row) {
            list->SetViewPositionToItemAt(row, EnumScrollMode::Instant, EnumScrollPlace::Inside);
            list->UpdateAllItems();
        };
        const int last = list->ItemCount() - 1, step = static_cast<int>(std::ssize(list->GetItemsInViewport()));
        for (int row = 0; step > 0 && row < last + step; row += step) {
            leaf(std::min(row, last));
            m_seen = LookAround();
            if (Find(words)) return true;
        }
        list->SetViewPosition(across, down);
        list->UpdateAllItems();
        m_seen = LookAround();
    }
    return false;
}
// He may mean what lies below a window that closes by itself just then, or what comes with the next place.
void Terminal::SeekWords() {
    constexpr double kPatience = 0.8, kReaction = 1, kRest = 5;  // seconds
    if (m_sought.empty()) return;
    if (const Thing* const thing = ParseNumber<std::size_t>(m_sought) ? nullptr : Find(m_sought)) {
        m_touchedWords = std::exchange(m_sought, {});
        return Touch(*thing);
    }
    const double now = frame().realTime;
    if (now < m_typedAt + kPatience || (!m_isSettled && now < m_typedAt + kRest)) {
        if (now > m_typedAt + kReaction) TellToWait();
        return;
    }
    if (!ParseNumber<std::size_t>(m_sought) && LeafTo(m_sought)) return;
    const std::string words = std::exchange(m_sought, {});
    const int window = FrontWindow(m_seen);
    const bool isUnread = window > m_shownWindow;
    const SeenPart* const front =
        m_seen.parts.empty() || m_seen.isMainScreen || isUnread ? nullptr : &m_seen.parts.front();
    const auto isField = [](const Thing& thing) { return thing.isUnwritten; };
    const auto field = front ? std::ranges::find_if(front->things, isField) : std::vector<Thing>::const_iterator();
    if (front && field != front->things.end())
        return Tell(
            *Format(Said("There is no such thing here. If it is your text, touch \"{0}\" first."), field->name));
    if (ParseNumber<std::size_t>(words)) return Tell(*Format(Said("Nothing has the number {0} here."), words));
    const Thing* const gone = FindIn(m_offered, words);
    const bool isHidden = std::ranges::any_of(m_seen.parts, [](const SeenPart& part) {
        return std::ranges::find(part.things, "touch", &Thing::ownName) != part.things.end();
    });
    if (gone && isHidden) {  // until the screen is touched
        m_touchedWords = words;
        return Touch(Thing(*gone));
    }
    constexpr std::size_t kFew = 6;
    std::vector<std::string> namesakes, beside;  // what has these words, and what only stands in their row
    std::set<std::string> rows;
    for (std::size_t i = 0; i < m_offered.size(); ++i) {
        const Thing& thing = m_offered[i];
        const bool isNamesake = HasWords(thing.name, ToLowerCase(words));
        if (!isNamesake && !HasWords(thing.row, ToLowerCase(words))) continue;
        (isNamesake ? namesakes : beside).push_back(*Format("[{0}] {1}", i + 1, thing.name));
        if (!isNamesake) rows.insert(thing.row);
    }
    const auto& all = namesakes.empty() ? beside : namesakes;
    if (!gone && !all.empty() && all.size() <= kFew && (!namesakes.empty() || rows.size() == 1)) {
        std::string which;
        for (const std::string& each : all) which += "  " + each;
        return Tell(Said(namesakes.empty() ? "Beside it stands:"
                         : all.size() == 1 ? "Do you mean this?"
                                           : "Which one?") +
                    which);
    }
    for (auto offered = m_offeredIn.upper_bound(window); offered != m_offeredIn.begin();) {
        const Thing* const thing = FindIn((--offered)->second.things, words);
        if (!thing) continue;
        const bool isOfPhone = offered->first < 0;  // which has asked, and has its answer
        if (offered->first == window || isOfPhone) return Tell(Said(kGone));
        return TellToLeave(*thing);
    }
    if (gone) return Tell(Said(kGone));
    Tell(Said("There is no such thing here. \"help\" tells what you can type."));
}

}  // namespace game
