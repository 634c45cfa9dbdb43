#include "world/alliances/GuildAllianceManager.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <map>
#include <optional>
#include <set>

#include "core/Windows.h"
#include "core/events/Hear.h"
#include "core/events/Raise.h"
#include "core/math/Random.h"
#include "data/assets/MakeModel.h"
#include "data/tables/COMMON_GUILD_INFO.h"
#include "engine/Collider.h"
#include "engine/Frame.h"
#include "engine/Named.h"
#include "engine/Touch.h"
#include "events/GameEvent.h"
#include "model/guild/AllianceContents.h"
#include "model/guild/MyGuild.h"
#include "requests/Guild.h"
#include "world/StageCover.h"
#include "world/WorldPlates.h"
#include "world/camera/CameraComponent_GuildAlliance.h"
#include "world/camera/GameCameraController.h"

namespace game {

using Const = COMMON_GUILD_INFO;
static constexpr std::string_view kName = "ALLIANCEUI";  // this map's name for StageCover
static constexpr Vec3 kMiddle{5000, 30, 0};              // far from the stage's own world

// Divides the map into squares, numbered row by row from the corner with the smallest x and the largest z.
struct Grid {
    int size = 0, count = 0;  // length of a side; squares in a row

    static Vec3 Corner() {
        const float half = static_cast<float>(Const::GUILD_ALLIANCE_UI_MAP_SIZE) / 2;
        return {kMiddle.x - half, 0, kMiddle.z + half};
    }
    int IndexAt(Vec3 place) const {
        if (size <= 0) return 0;
        const auto steps = [this](float way) { return static_cast<int>(std::abs(way) / static_cast<float>(size)); };
        return steps(place.x - Corner().x) + steps(place.z - Corner().z) * count;
    }
    Vec3 PlaceOf(int index) const {  // the middle of the square
        if (count <= 0) return {kMiddle.x, 0, kMiddle.z};
        const auto middle = [this](int step) { return (static_cast<float>(step) + 0.5f) * static_cast<float>(size); };
        return Corner() + Vec3(middle(index % count), 0, -middle(index / count));
    }
};
static Grid Cells() {  // one for each alliance
    const int size = Const::GUILD_ALLIANCE_CELL_SIZE;
    return {size, size > 0 ? Const::GUILD_ALLIANCE_UI_MAP_SIZE / size : 0};
}
static Grid Layers() {  // the parts of the map that the server sends
    const int count = std::max(2 * Const::GUILD_ALLIANCE_LAYER_CNT - 1, 1);
    return {Const::GUILD_ALLIANCE_UI_MAP_SIZE / count, count};
}

struct AllianceNode {
    Vec3 place;
    std::vector<GuildData> guilds;
};
// The alliances that are known, by their id; a guild without an alliance is listed by its own.
static std::map<std::int64_t, AllianceNode> s_alliances;
static std::set<int> s_known;                  // parts of the map whose alliances are known
static std::vector<int> s_layers;              // parts of the map that have alliances
static std::optional<std::int64_t> s_stamp;    // the server's time stamp of the known data
static double s_keptUntil = 0;                 // until then, the next visit can use the known data
static float s_rootSize = 0, s_otherSize = 0;  // of the guilds' marks, for the current zoom

// Runs the map during one visit, and is destroyed at its end.
class StageGuildAlliance final : public Component {
public:
    GuildAllianceManager::Visit visit;

    void awake() override;
    void update() override;
    void Begin();
    void GoTo(const ObjID& guild);
    void Choose(GuildAlliance::Place& place);

private:
    static Vec3 Middle() { return GameCameraController::CamGroundPosition(); }
    static bool IsNear(const AllianceNode& alliance);
    void SetAllianceListData(const AllianceListData& data);
    void OnListed(const DATA_BASE_INFO_GUILD_ALLIANCE_LIST& list) { SetAllianceListData(list.CashData); }
    void OnFound(const DATA_BASE_INFO_GUILD_ALLIANCE_SEARCH_LIST& found);
    void ShowNear();
    void SetBounds();
    void AskFor(int layer);
    void AskAgain() { m_layer = -1; }  // with the next frame
    void OnZoom(float zoom);
    void OnDragEnd(Vec3 place) { AskFor(Layers().IndexAt(place)); }
    void MoveTo(Vec3 place, std::function<void()> then);
    void Light(const ObjID& guild);
    void ClearEffect() { Light({}); }

    std::map<std::int64_t, Ref<GuildAlliance>> m_shown;
    int m_cell = -1;
    int m_layer = -1, m_lastLayer = -1;  // the one in view, and the last one that the server sent
};
static Ref<StageGuildAlliance> s_stage;
static Ref<SceneObject> s_root;

// Opening and closing

bool GuildAllianceManager::IsOpen() {
    return static_cast<bool>(s_stage);
}
void GuildAllianceManager::Open(const Visit& visit) {
    if (IsOpen()) return void(s_stage->visit = visit);
    if (!s_root) {
        s_root = *new SceneObject("@AllianceList");
        s_root->localPosition = kMiddle;
        SceneObject& ground = MakeModel("", "@GuildRoot", *s_root).findOrMake("BG");
        const auto size = static_cast<float>(Const::GUILD_ALLIANCE_UI_MAP_SIZE);
        ground.localPosition = {0, -1, 0};  // below the alliances, so that taps reach them first
        ground.localScale = {size, size, 1};
        ground.localRotation = fromEuler({90, 0, 0});
        ground.getOrAdd<BoxCollider>().size = {1, 1, 0.1f};
    }
    s_root->setActive(true);
    StageCover::Open(kName);
    if (WorldPlates* const plates = WorldPlates::Instance()) plates->SetAllianceScreenOpen(true);
    s_stage = (new SceneObject("StageGuildAlliance", s_root))->add<StageGuildAlliance>();
    s_stage->visit = visit;
    s_stage->Begin();
    Raise(GameEvent::ID::STAGE_ENTER_GUILDALLIANCE);
}
void GuildAllianceManager::Close() {
    if (!IsOpen()) return;
    constexpr float kFar = 300, kNear = 75;
    constexpr double kKeptFor = 60;
    s_keptUntil = frame().time + kKeptFor;
    GameCameraController::Find<CameraComponent_GuildAlliance>().SetStartZoom(TargetGuildID.IsEmpty() ? kFar : kNear);
    destroy(std::exchange(s_stage, nullptr)->object());
    if (s_root) s_root->setActive(false);
    Windows::Close("GUI_GuildAllianceWindow");
    if (WorldPlates* const plates = WorldPlates::Instance()) plates->SetAllianceScreenOpen(false);
    StageCover::Close(kName);
    Raise(GameEvent::ID::STAGE_EXIT_GUILDALLIANCE);
}
static void Forget() {
    s_alliances.clear();
    s_known.clear();
    s_layers.clear();
    s_stamp.reset();
}
void GuildAllianceManager::Clear() {
    Forget();
    TargetGuildID = {};
}
void GuildAllianceManager::Choose(GuildAlliance::Place& place) {
    if (s_stage) s_stage->Choose(place);
}

void StageGuildAlliance::awake() {
    Hear(this, &StageGuildAlliance::OnListed);
    Hear(this, &StageGuildAlliance::OnFound);
    Hear(this, &StageGuildAlliance::AskAgain, {GameEvent::ID::UPDATE_LOAD_ASYNC_COMPLATE_NOTICE});  // a new login
}
void StageGuildAlliance::Begin() {
    auto& view = GameCameraController::TurnOnCamera<CameraComponent_GuildAlliance>();
    view.BasePos = {kMiddle.x, 0, kMiddle.z};
    view.OnZoomCB.add({this, &StageGuildAlliance::OnZoom});
    view.OnDragEndCB.add({this, &StageGuildAlliance::OnDragEnd});
    view.OnClickCB.add({this, &StageGuildAlliance::ClearEffect});

    if (frame().time > s_keptUntil) Forget();
    if (MyGuild::GuildAllianceGroupContainer().IsNeedRefresh) {
        GuildAllianceManager::Clear();
        SendHandle::SendGS_ALLIANCE_INFO_REFRESH_REQ();  // once this is answered, later visits keep the known data
    }
    SetBounds();
    GameCameraController::SetPosition(view.BasePos, HeightCorrection::DEFAULT, true);
    const int middle = Layers().IndexAt(view.BasePos);
    if (s_known.contains(middle)) m_layer = middle;  // no request until the player looks elsewhere
    GoTo(std::exchange(GuildAllianceManager::TargetGuildID, {}));
    update();
}

// The alliances

bool StageGuildAlliance::IsNear(const AllianceNode& alliance) {
    constexpr float kNear = 55;
    const Vec3 way = alliance.place - Middle();
    return length(Vec2(way.x, way.z)) <= kNear;
}
void StageGuildAlliance::update() {
    const int cell = Cells().IndexAt(Middle());
    if (std::exchange(m_cell, cell) != cell) ShowNear();
    // After a drag the view glides on, so this also asks for the place where it comes to rest.
    constexpr float kArrived = 0.1f;
    const bool isAtRest = length(GameCameraController::GetTargetPos() - Middle()) < kArrived;
    if (isAtRest && activeTouches().empty()) AskFor(Layers().IndexAt(Middle()));
}
void StageGuildAlliance::ShowNear() {
    std::erase_if(m_shown, [](const auto& shown) {
        const auto known = s_alliances.find(shown.first);
        const bool isGone = known == s_alliances.end() || !IsNear(known->second);
        if (isGone) destroy(shown.second->object());
        return isGone;
    });
    for (const auto& [id, alliance] : s_alliances) {
        if (m_shown.contains(id) || !IsNear(alliance)) continue;
        constexpr float kScale = 0.15f;
        SceneObject& tree = MakeModel("", "GuildTree", this->object());
        tree.localScale = Vec3(kScale);
        tree.setPosition({alliance.place.x, kMiddle.y, alliance.place.z});
        auto& node = tree.getOrAdd<GuildAlliance>();
        node.SetData(alliance.guilds);
        node.RefreshSize(s_rootSize, s_otherSize);
        m_shown.emplace(id, node);
    }
}

void StageGuildAlliance::SetAllianceListData(const AllianceListData& data) {
    if (s_stamp != data.RefreshTime) {
        s_stamp = data.RefreshTime;
        s_alliances.clear();
        s_known.clear();
        ShowNear();
        // The result of a search has no list of layers. Its layer must be within the bounds all the same.
        if (!data.LayerIndexList.empty()) {
            s_layers = data.LayerIndexList;
        } else if (!s_layers.empty()) {
            s_layers.push_back(data.CurLayerIndex);
        }
        SetBounds();
    }
    m_lastLayer = data.CurLayerIndex;
    s_known.insert(data.CurLayerIndex);
    for (const GuildData& guild : data.AllianceList) {
        const std::int64_t id =
            guild.AllianceID != 0 ? guild.AllianceID : static_cast<std::int64_t>(guild.GuildID.DatabaseID());
        const auto [known, isNew] = s_alliances.try_emplace(id);
        auto& [place, guilds] = known->second;
        if (isNew) {
            constexpr float kOddRow = 5;
            const Grid cells = Cells();
            place = cells.PlaceOf(guild.CellIndex);
            if (cells.count > 0 && guild.CellIndex / cells.count % 2 == 1) place.x += kOddRow;
            const float most = guild.AllianceID == 0 ? float{Const::GUILD_ALLIANCE_RANDOM_VALUE} : 0;
            place += Vec3(RandomBetween(-most, most), 0, RandomBetween(-most, most));
        }
        if (std::ranges::count(guilds, guild.GuildID, &GuildData::GuildID) == 0) guilds.push_back(guild);
    }
    for (const auto& [id, node] : m_shown) node->SetData(s_alliances.at(id).guilds);
    ShowNear();
}
void StageGuildAlliance::OnFound(const DATA_BASE_INFO_GUILD_ALLIANCE_SEARCH_LIST& found) {
    SetAllianceListData(found.CashData);
    GoTo(found.CashData.TargetGuildID);
}

void StageGuildAlliance::AskFor(int layer) {
    if (std::exchange(m_layer, layer) == layer || layer == m_lastLayer) return;
    SendHandle::SendGS_ALLIANCE_LIST_REQ(layer, s_stamp.value_or(0));  // if the answer is lost, a login asks again
}

// The view

void StageGuildAlliance::SetBounds() {
    constexpr float kMargin = 16, kWholeMargin = 9;
    auto& view = GameCameraController::Find<CameraComponent_GuildAlliance>();
    const Grid layers = Layers();
    Vec3 min(0), max(0);  // the middle is always within the bounds
    for (const int layer : s_layers) {
        const Vec3 place = layers.PlaceOf(layer) - view.BasePos;
        min = glm::min(min, place);
        max = glm::max(max, place);
    }
    const float more = s_layers.empty() ? static_cast<float>(Const::GUILD_ALLIANCE_UI_MAP_SIZE) / 2 + kWholeMargin
                                        : static_cast<float>(layers.size) / 2 + kMargin;
    view.BoundMin = min - Vec3(more, 0, more);
    view.BoundMax = max + Vec3(more, 0, more);
}
void StageGuildAlliance::OnZoom(float zoom) {
    auto& view = GameCameraController::Find<CameraComponent_GuildAlliance>();
    const float nearest = view.Tuning.zoomMin, farthest = view.Tuning.zoomMax;
    if (zoom < nearest) return;
    constexpr int kDepths = 3;
    const int depth = static_cast<int>(std::ceil((zoom - nearest) * kDepths / (farthest - nearest)));
    view.SetDragPower(std::clamp(depth, 1, kDepths));
    view.SetZoomPower(std::clamp(depth, 1, kDepths));
    // From far away the marks at the top are larger, the others smaller.
    const bool isNearest = static_cast<int>(nearest) >= static_cast<int>(zoom);
    s_rootSize = isNearest ? 1 : zoom / nearest + 0.3f;
    s_otherSize = isNearest ? 1 : std::clamp(1 - zoom / farthest, 0.6f, 1.0f);
    for (const auto& [id, node] : m_shown) node->RefreshSize(s_rootSize, s_otherSize);
}

// One guild

void StageGuildAlliance::Light(const ObjID& guild) {
    for (const auto& [id, node] : m_shown) node->Light(guild);
}
void StageGuildAlliance::GoTo(const ObjID& guild) {
    const auto found = std::ranges::find_if(s_alliances, [&](const auto& alliance) {
        return !guild.IsEmpty() && std::ranges::count(alliance.second.guilds, guild, &GuildData::GuildID) > 0;
    });
    if (found == s_alliances.end()) return;
    MoveTo(found->second.place, [this, guild] {
        ShowNear();
        Light(guild);
    });
}
void StageGuildAlliance::Choose(GuildAlliance::Place& place) {
    const GuildData guild = place.guild;
    if (guild.GuildID.IsEmpty()) return visit.onFreePlace(place);
    GuildAllianceManager::TargetGuildID = guild.GuildID;
    place.Light(true);
    MoveTo(place.object().getAbove<GuildAlliance>()->object().position(), [this, guild] { visit.onGuild(guild); });
}
void StageGuildAlliance::MoveTo(Vec3 place, std::function<void()> then) {
    constexpr float kSeconds = 0.4f;
    GameCameraController::SetTargetPos(
        place, {.seconds = kSeconds, .height = HeightCorrection::CALCULATE, .onEnd = {*this, std::move(then)}});
}

static const Named<StageGuildAlliance> s_named;

}  // namespace game
