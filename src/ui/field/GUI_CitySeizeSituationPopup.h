// Shows how a siege stands: the time left and the points of each guild, and during an invasion also the points of both
// servers. Closes itself when the siege or invasion is over.
//     GUI_CitySeizeSituationPopup::OpenFor(cityOrTower);
#pragma once
#include "ui/field/SiegeClock.h"
#include "ui/sheets/UISheet.h"
#include "ui/system/PopupDisplay.h"

namespace game {
namespace proto {
struct GS_FIELD_CITY_SIEGEWAR_RANK_INFO_ACK;
}

class GUI_CitySeizeSituationPopup final : public PopupDisplay {
public:
    struct PARAM {
        ObjID cityOrTower;
    };
    static void OpenFor(const ObjID& cityOrTower);

    struct ItemData {  // a guild
        ObjID id;
        int rank = 0;
        std::int64_t mark = 0, points = 0;
        std::string name;  // with the guild's nick
        bool holdsCity = false, holdsTower = false;
        bool operator==(const ItemData&) const = default;
    };
    struct Guild {
        Bound<Sprite> spr_MarkSymbol{"spr_MarkSymbol"}, spr_MarkBack{"spr_MarkBack"};
        Bound<Label> lbl_Name{"lbl_Name"}, lbl_Point{"lbl_Point"};
        void Show(const ItemData& guild) const;
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        BoundGroup<Guild> guild{""};
        Bound<Sprite> spr_TopRank{"spr_TopRank"};
        BoundList<Sprite> spr_Seizes{"spr_Seizes", 2};  // icons of the city and the tower that the guild holds
        Bound<Label> lbl_Rank{"lbl_Rank"};

    protected:
        void OnInitialized() override { m_nameBesideMark = guild->lbl_Name->object().localPosition.x; }
        void OnUpdatedBlock(const ItemData& item) override;

    private:
        float m_nameBesideMark = 0;
    };
    struct Server {
        Bound<Label> lbl_Server{"lbl_Server"}, lbl_Score{"lbl_Score"};
    };
    Bound<Label> lbl_Title{"lbl_Title"};
    SiegeClock siege{"lbl_RemainTime"};
    Bound<Button> btn_Guide{"btn_Guide"}, btn_Coord{"btn_Coord"};
    BoundGroup<Guild> myGuild{"myGuild"};
    Bound<UISheet> sheet_JoinGuilds{"sheet_JoinGuilds"};
    Bound<SceneObject> go_Info{"go_Info"}, go_ServerScore{"go_ServerScore"};
    BoundGroup<Server> ownServer{"go_ServerScore/own"}, otherServer{"go_ServerScore/other"};

protected:
    void OnBuilt() override;

private:
    void Begin();
    void ShowCity();
    void AskForRanking();
    void AskAgain();
    void PassTime();
    void OnRanking(const proto::GS_FIELD_CITY_SIEGEWAR_RANK_INFO_ACK& told);
    void OnClickGo();

    PARAM m_param;
};

}  // namespace game
