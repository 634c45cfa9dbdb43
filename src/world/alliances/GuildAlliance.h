// An alliance on the map of alliances: a tree of guilds with its free places, or a single guild without an alliance.
#pragma once
#include "engine/Bound.h"
#include "engine/Widgets.h"
#include "model/guild/AllianceContents.h"

namespace game {
using namespace engine;

class GuildAlliance final : public Component {
public:
    class Place final : public Component {
    public:
        static void describe(Class<Place>& c) { c.message<&Place::OnClick>("OnClick"); }
        Bound<SceneObject> m_goGuild{"m_goGuild"}, m_goAddRoot{"m_goAddRoot"}, m_FX{"m_FX"};
        Bound<Label> m_lbl_Name{"m_goGuild/m_lbl_Name"};
        Bound<Sprite> m_spr_Mark{"m_goGuild/m_spr_Mark"}, m_spr_BG{"m_goGuild/m_spr_BG"};

        GuildData guild;  // without an id: the place is free
        void Show(const GuildData& shown);
        void Light(bool isLit);
        bool IsLit() const { return static_cast<bool>(m_effect); }
        void awake() override;

    private:
        void OnClick();
        Ref<SceneObject> m_effect;
    };

    static constexpr int kMostPlaces = 7;  // the top, two below it, two below each of them
    Bound<SceneObject> m_goTreeRoot{"m_goTreeRoot"}, m_goOneRoot{"m_goOneRoot"};
    Bound<SceneObject> m_goBG{"m_goBG"}, m_goBG_Mine{"m_goBG_Mine"};  // the second one marks the player's alliance
    BoundList<SceneObject> m_goLines{"m_goTreeRoot/m_goLines", 4};    // to the third level
    BoundList<Place> m_ListTree{"m_goTreeRoot/m_ListTree", kMostPlaces};
    Bound<Place> m_DepandenceGuild{"m_goOneRoot/m_DepandenceGuild"};

    void SetData(const std::vector<GuildData>& guilds);
    void RefreshSize(float root, float other);
    void Light(const ObjID& guild);                    // lights up this guild alone; an empty id: none
    const GuildData* Above(const Place& place) const;  // the guild above that place; or null
    void awake() override;
};

// The guilds of one alliance, each with the number of its place in the tree: 0 is the top, and the places below place n
// are 2n + 1 and 2n + 2.
struct GuildInTree {
    int Index = 0;
    const GuildData* guild = nullptr;
};
std::vector<GuildInTree> TreeOf(const std::vector<GuildData>& guilds);

}  // namespace game
