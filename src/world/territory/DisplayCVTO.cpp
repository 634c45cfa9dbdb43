// The display of the home base, where events, the invasion and the day's offers scroll by. A tap leads to them.
#include "core/Windows.h"
#include "core/math/Random.h"
#include "core/text/Text.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/CLIENT_DISPLAY_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_MISSION_EVENT_INFO.h"
#include "engine/Frame.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/battles/ServerInvasionManager.h"
#include "model/events/MissionScheduleContainer.h"
#include "model/missions/MissionContainer.h"
#include "net/RuntimeData.h"
#include "platform/servers/S3URL.h"
#include "platform/shop/PaymentManager.h"
#include "ui/controls/WebPicture.h"
#include "ui/events/GUI_MissionEventWindow.h"
#include "ui/shop/GUI_ShopWindow.h"
#include "world/camera/Picking.h"
#include "world/territory/WOViewTerritory.h"

namespace game {

// Points to a row of the display table without owning it. Packages are given no end, so Left()
// means nothing for them and TextOf doesn't test it.
struct Advert {
    const CLIENT_DISPLAY_INFO::tagDISPLAY* row;
    std::int64_t end = 0;  // seconds since 1970
    std::int64_t Left() const { return end - Util::ConvertDateTimeToUTCSeconds(RealTimer::UtcNow()); }
};

static Ptr<PackageShopData> OfferOf(const Advert& advert) {  // null once the player has bought it
    const auto offer = PaymentManager::PackageShop().GetbyKind(static_cast<std::int64_t>(advert.row->KIND.KIND()));
    return offer && !offer->bBuyItem ? offer : nullptr;
}

// Collects what could be shown now, in random order. On another server just the invasion remains,
// since missions and packages both require isAtHome.
static std::vector<Advert> Adverts() {
    std::vector<Advert> adverts;
    const auto& table = CLIENT_DISPLAY_INFO::Instance();
    const bool isAtHome = !RuntimeData::IsInAwayServer();
    for (const int group : {3, 4}) {
        for (const auto& event : User::MissionScheduleContainer().OfGroup(static_cast<EnumEventCategory>(group))) {
            const auto* const run = COMMON_MISSION_EVENT_INFO::Instance().GetMEMBERS(event->GetKIND(), event->Serial);
            // The row is found by the kind of the mission behind the event, not by the event's own
            // kind. An event without such a mission or row is left out.
            const auto* const row = run ? table.GetDISPLAY(ObjID(EnumCategory::Mission, run->MissionKIND)) : nullptr;
            if (row && isAtHome) adverts.push_back({row, event->EndTime});
        }
    }
    const auto& invasion = ServerInvasionManager::Instance();
    for (const auto& row : table.GetDISPLAY()) {
        const EnumCategory category = row.KIND.Category();
        if (category == EnumCategory::Package && isAtHome && OfferOf({&row})) adverts.push_back({&row});
        const bool isInvasion = category == EnumCategory::ServerInvasion && invasion.InProgressInvasion();
        // SeasonInfo is read only while an invasion is in progress, here and in TextOf.
        if (isInvasion) adverts.push_back({&row, invasion.SeasonInfo->endTime});
    }
    Shuffle(adverts);
    return adverts;
}

// ShowAll calls this anew before each pass of the text, so the time left is current, and an offer
// bought meanwhile ends its advert early.
static std::string TextOf(const Advert& advert) {  // empty once it is over
    const auto& keys = advert.row->TextKey;
    if (keys.empty()) return {};
    const std::string left = Util::TimeSpanSecToStringByHour(advert.Left());
    const auto& invasion = ServerInvasionManager::Instance();
    switch (advert.row->KIND.Category()) {
        case EnumCategory::Package:
            return RuntimeData::IsInAwayServer() || !OfferOf(advert) ? "" : Util::Text(keys[0]);
        case EnumCategory::ServerInvasion:
            if (advert.Left() < 1 || !invasion.InProgressInvasion()) return {};
            return Util::TextFormat(keys[0], invasion.SeasonInfo->nRound, left);
        case EnumCategory::Mission: {
            if (advert.Left() < 1 || RuntimeData::IsInAwayServer()) return {};
            const auto kind = static_cast<std::int64_t>(advert.row->KIND.KIND());
            const auto* const event = COMMON_MISSION_EVENT_INFO::Instance().GetMISSION(kind, 1);
            const std::string name = event ? Util::Text(event->NameTextKey) : "";
            // With BEFORE_THE_END_TIME at 3600, for example, 3601 seconds left give the first text
            // with the name alone, and 3600 give the second one with the time left as well.
            if (advert.Left() > CLIENT_DISPLAY_INFO::BEFORE_THE_END_TIME) return Util::TextFormat(keys[0], name);
            // A row without a second text ends its advert here, before the event itself is over.
            return keys.size() < 2 ? "" : Util::TextFormat(keys[1], name, left);
        }
        default:
            return {};
    }
}

class DisplayCVTO final : public WOViewTerritory {
public:
    Bound<TextureWidget> Texture_Display{"Texture_Display"};
    Bound<Label> Label_Rolling{"Label_Rolling"};

    ObjID OID() const override { return {}; }
    void awake() override {
        WOViewTerritory::awake();
        Util::MakeTouchable(object(), {12, 6, 1});
    }
    void OnClick() override;

protected:
    void OnRefresh() override {
        const auto chapter =
            User::MissionContainer().GetMission(static_cast<std::uint64_t>(COMMON_CONST_INFO::DISPLAY_START_KIND));
        // Nothing scrolls until the chapter is known and no longer in progress. ShowAll loops
        // without end, so it is started once.
        if (!m_show && chapter && chapter->State != EnumMissionState::MissionProcessing) m_show = run(ShowAll());
    }

private:
    Routine ShowAll() {
        // Roll changes the label's position and width, so the original values are read once,
        // before the first pass.
        const Vec3 place = Label_Rolling->object().localPosition;
        const int width = Label_Rolling->width;
        constexpr double kShortest = 1, kLongest = 60;
        for (double pause = kShortest;;) {  // each round asks again for pictures that couldn't be loaded
            bool isAnyShown = false;
            for (const Advert& advert : Adverts()) {
                AskForPicture(advert);
                if (!Texture_Display->texture) continue;  // still loading: the advert shows in a later round
                m_shown = advert.row;
                const double end = frame().time + static_cast<double>(advert.row->ExposureTime);
                // The time is checked between passes, so a pass that has begun is finished. With
                // an exposure of 15 seconds and 10 for a pass with its wait, the text passes twice
                // and the advert takes 20.
                while (frame().time < end && !(Label_Rolling->text = TextOf(advert)).empty()) {
                    isAnyShown = true;
                    co_await Roll(place, width);
                    co_await seconds(CLIENT_DISPLAY_INFO::DISPLAY_WAITING_TIME);
                }
            }
            // OnClick goes by m_shown, so a tap between rounds leads nowhere.
            m_shown = nullptr;
            Label_Rolling->text.clear();
            Texture_Display->object().setActive(false);
            // Without this wait, a round that shows nothing would be followed by the next one
            // without ever giving up control.
            if (!isAnyShown) co_await seconds(pause);
            // While there are adverts but none can be shown, the waits double up to the limit: 1,
            // 2, 4, 8, 16, 32, then 60 seconds. A shown advert or an empty list sets the wait back
            // to 1.
            pause = isAnyShown || Adverts().empty() ? kShortest : std::min(2 * pause, kLongest);
        }
    }
    Routine Roll(Vec3 place, int width) {  // from the right edge until it has passed the left one
        SceneObject& label = Label_Rolling->object();
        // Casting cuts off the fraction, and the 1 makes up for it. At scale 1, with place.x 0, a
        // width of 200 and a printed text of 300.4, the label becomes 301 wide, starts at 200 and
        // runs until it is below -301.
        Label_Rolling->width = std::max(width, static_cast<int>(Label_Rolling->printedSize().x) + 1);
        const float end = place.x - label.localScale.x * static_cast<float>(Label_Rolling->width);
        label.localPosition = place + Vec3(label.localScale.x * static_cast<float>(width), 0, 0);
        while (label.localPosition.x >= end) {
            co_await nextFrame();
            // Scaled by the length of the frame, so the speed doesn't depend on the frame rate.
            label.localPosition.x -= CLIENT_DISPLAY_INFO::TEXT_ROLLING_SPEED * static_cast<float>(frame().delta);
        }
    }
    void AskForPicture(const Advert& advert) {
        const std::string folder(advert.row->ImageFolderName), name(advert.row->ImageName);
        // Cleared first, so that ShowAll can't take the previous advert's picture for this one.
        Texture_Display->texture = {};
        if (folder.empty() || name.empty()) return;
        const auto offer = advert.row->KIND.Category() == EnumCategory::Package ? OfferOf(advert) : nullptr;
        // A package uses the picture of its shop offer. Other adverts, and a package whose offer
        // has gone, take theirs from the content root.
        if (offer) {
            Util::SetTexture(Texture_Display, offer->ShopImageUrl, name, offer->ConturyFolderName);
        } else {
            Util::SetTexture(Texture_Display, S3URL::GetContentRoot() + folder + "/", name, folder);
        }
    }

    const CLIENT_DISPLAY_INFO::tagDISPLAY* m_shown = nullptr;
    RoutineHandle m_show;
};

void DisplayCVTO::OnClick() {
    if (!m_shown) return;
    switch (m_shown->KIND.Category()) {
        case EnumCategory::Mission:
            GUI_MissionEventWindow::OpenUI();
            break;
        case EnumCategory::ServerInvasion:
            Windows::Open("GUI_ServerInvasionPopup");
            break;
        case EnumCategory::Package:
            // The offer may have been bought while its text was still rolling.
            if (OfferOf({m_shown})) GUI_ShopWindow::OpenPackage(static_cast<std::int64_t>(m_shown->KIND.KIND()));
            break;
        default:
            break;
    }
}

static const Named<DisplayCVTO> s_named;

}  // namespace game
