// An alliance on the map of alliances: a tree of guilds, and the places that are free in it. Or one guild that belongs
// to none.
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

        GuildData guild;  // without an id: it is free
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
    Bound<SceneObject> m_goBG{"m_goBG"}, m_goBG_Mine{"m_goBG_Mine"};  // the second: the player's guild is here
    BoundList<SceneObject> m_goLines{"m_goTreeRoot/m_goLines", 4};    // to the third level
    BoundList<Place> m_ListTree{"m_goTreeRoot/m_ListTree", kMostPlaces};
    Bound<Place> m_DepandenceGuild{"m_goOneRoot/m_DepandenceGuild"};

    void SetData(const std::vector<GuildData>& guilds);
    void RefreshSize(float root, float other);
    void Light(const ObjID& guild);                    // this one alone; without an id none
    const GuildData* Above(const Place& place) const;  // null: no guild
    void awake() override;
};

// The guilds of one alliance, each with its place in the tree as Index: the top 0, those below it 1 and 2, those below
// place n at 2n + 1 and 2n + 2.
struct GuildInTree {
    int Index = 0;
    const GuildData* guild = nullptr;
};
std::vector<GuildInTree> TreeOf(const std::vector<GuildData>& guilds);

}  // namespace game
