// The airstrip of the home base. A board counts down to the next supply plane, the player takes what the plane has
// brought, and the plane leaves again.
#pragma once
#include "engine/Renderer.h"
#include "world/territory/BuildingCVTO.h"

namespace game {
struct DATA_BASE_INFO_SUPPLY_REWARD;

// Animates one part of the supply plane. How long a step takes depends on the main part alone.
class AirStripAnimation final : public Component {
public:
    enum class ObjectType { Main, Sub };
    Setting<ObjectType> m_ObjectType{"m_ObjectType"};

    std::string_view StateName(EnumAirstripState state) const;  // empty: no animation for this state
    float LandingLength(EnumTerritorySeasonType season) const;  // seconds
    void Play(EnumAirstripState state, float from = 0) const;   // from: seconds into the animation
};

class AirStripCVTO final : public BuildingCVTO {
public:
    Bound<SceneObject> planeRoot{"planeRoot"};
    BoundList<Renderer> digits{"board/digit", 6}, colons{"board/colon", 2};

    EnumAirstripState CurrentState() const { return m_state; }
    void OnClick() override;
    void OnOrder(eWorldObjectOrder order) override;
    void awake() override;
    void update() override;

protected:
    void OnRefresh() override;
    void AddNotice(HUDNoticeInfo& notice) const override;

private:
    static bool IsServed();     // whether the player gets supplies already
    static double Remaining();  // seconds until the plane is there
    void BeginFirstSupply() const;
    void OnLeave();
    Routine Serve();
    Wait PlayAll(EnumAirstripState state, float from = 0);
    void MakePlane();
    void RemovePlane();
    void PlayMusic() const;
    void OnReward(const DATA_BASE_INFO_SUPPLY_REWARD& reward);

    static constexpr double kPatience = 3;  // seconds for the server's answer; until then another tap sends no request
    EnumAirstripState m_state{};
    Ref<SceneObject> m_plane;
    RoutineHandle m_service;
    bool m_isTaken = false;
    double m_askedAt = -kPatience;
    std::int64_t m_shownSeconds = -1;
};

}  // namespace game
