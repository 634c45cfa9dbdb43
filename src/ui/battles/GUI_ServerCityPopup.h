// Shows the cities that two servers fight over in a round of their invasion: the points of both, and who has won each
// city. During the round it follows the fight; afterwards, or from a mail, it shows the result.
//     GUI_ServerCityPopup::OpenUI();
//     Open<GUI_ServerCityPopup>({.isHistory = true, .mailID = mail->MyObjID});
#pragma once
#include "model/battles/ServerInvasionManager.h"
#include "ui/battles/TugOfWar.h"
#include "ui/sheets/UISheet.h"
#include "ui/system/PopupDisplay.h"

namespace game {
namespace proto {
template <class T>
class List;
struct GS_FIELD_INVASION_SIEGEWAR_INFO_ACK;
struct GS_SERVER_INVASION_SIEGEWAR_HISTORY_ACK;
struct INFO_INVASION_SIEGEWAR;
}  // namespace proto

class GUI_ServerCityPopup final : public PopupDisplay {
public:
    struct PARAM {
        bool isHistory = false;
        std::int64_t mailID = 0;
    };
    static bool OpenUI();  // false: the round has no such sieges

    struct ItemData {
        std::int64_t kind = 0;
        int server = 0;                   // the server that the city belongs to
        std::int64_t own = 0, other = 0;  // points of the player's server, and of the enemy
        int winner = 0;                   // 0: not known yet
        bool isWon = false;               // by the player's server
        bool isFought = false;            // the siege is going on
        bool operator==(const ItemData&) const = default;
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        static constexpr const char* OBJECTID = "server_block";
        Bound<Button> btn_CityName{"btn_CityName"};
        Bound<Label> lbl_CityName{"btn_CityName/lbl_CityName"};
        Bound<SceneObject> go_NameLine{"btn_CityName/go_NameLine"};  // shown if the player can go there
        Bound<Sprite> spr_CityImage{"spr_CityImage"};
        Bound<Label> lbl_HomeServerScore{"lbl_HomeServerScore"}, lbl_AwayServerScore{"lbl_AwayServerScore"};
        TugOfWar points{"prg_HomeServerScore", "prg_AwayServerScore", "go_ProgressEffectRoot"};
        Bound<SceneObject> go_ProgressSprite{"go_ProgressSprite"};  // at one end of the bar
        Bound<SceneObject> go_OccupationServer{"go_OccupationServer"};
        Bound<SceneObject> go_OccupationEffectRoot{"go_OccupationEffectRoot"};
        Bound<Label> lbl_OccupationServer{"go_OccupationServer/lbl_OccupationServer"};
        Bound<Sprite> spr_Occupation{"go_OccupationServer/spr_Occupation"};

    protected:
        void OnInitialized() override;
        void OnUpdatedBlock(const ItemData& item) override;
    };
    struct Server {
        Bound<Label> lbl_Server{"lbl_Server"}, lbl_SeizeCnt{"lbl_SeizeCnt"};
        Bound<UISheet> sheet_SiegeWar{"sheet_SiegeWar"};
    };
    Bound<Label> lbl_RemainTime{"lbl_RemainTime"};
    Bound<Button> btn_Guide{"btn_Guide"};
    BoundGroup<Server> ownServer{"own"}, otherServer{"other"};

protected:
    void OnBuilt() override;

private:
    using Sieges = proto::List<proto::INFO_INVASION_SIEGEWAR>;
    void Begin();
    void AskForSieges();
    void AskAgain();
    void PassTime();
    void ShowTime();
    void OnTold(const proto::GS_FIELD_INVASION_SIEGEWAR_INFO_ACK& answer);
    void OnHistory(const proto::GS_SERVER_INVASION_SIEGEWAR_HISTORY_ACK& answer);
    void ShowSieges(const Sieges& own, const Sieges& other, int ownID, int otherID);
    void OnClickCity(ItemData& city);

    PARAM m_param;
    bool m_wasOn = false;  // whether the siege was on when the server was last asked
    ObjID m_timedCity;     // the city whose siege time is shown: the first one found under siege
};

}  // namespace game
