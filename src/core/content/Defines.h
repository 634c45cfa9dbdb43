// Names and numbers that many parts of the game share.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "core/scene/ScreenSize.h"
#include "engine/Layers.h"

namespace game::Defines {

// This is a function because the identifier belongs to the running application, so the address
// can't be a constant. The market scheme is the one that Android hands to its store app.
std::string UrlAppMarket();  // where the player gets a newer client

// As the constants are constexpr, layerNumber runs while compiling and no lookup by name is left
// for a frame. The text selects the layer, not the constant's name.
inline constexpr int LAYER_UI = engine::layerNumber("UI");
inline constexpr int LAYER_UICAM_Video = engine::layerNumber("UICAM_Video");
inline constexpr int LAYER_UICAM_Tutorial = engine::layerNumber("UICAM_Tutorial");
inline constexpr int LAYER_UICAM_System = engine::layerNumber("UICAM_System");
// The text is UICAM_Spine although the constant says UISpine, so a search for this layer has to
// use the text.
inline constexpr int LAYER_UISpine = engine::layerNumber("UICAM_Spine");
inline constexpr int LAYER_Water = engine::layerNumber("Water");
inline constexpr int LAYER_Ground = engine::layerNumber("Ground");
inline constexpr int LAYER_GridMesh = engine::layerNumber("GridMesh");
inline constexpr int LAYER_BattleMapObject = engine::layerNumber("BattleMapObject");
inline constexpr int LAYER_Unit = engine::layerNumber("Unit");
inline constexpr int LAYER_UIModel = engine::layerNumber("UI_Model");
inline constexpr int LAYER_C0 = engine::layerNumber("C0");
inline constexpr int LAYER_C1 = engine::layerNumber("C1");
// The LOD layers are looked up by their own texts. LAYER_C1 alone doesn't stand for C1_LOD1 or
// C1_LOD2.
inline constexpr int LAYER_C1_LOD1 = engine::layerNumber("C1_LOD1");
inline constexpr int LAYER_C1_LOD2 = engine::layerNumber("C1_LOD2");
inline constexpr int LAYER_C2 = engine::layerNumber("C2");
inline constexpr int LAYER_C3 = engine::layerNumber("C3");
inline constexpr int LAYER_C4 = engine::layerNumber("C4");
inline constexpr int LAYER_C5 = engine::layerNumber("C5");

// Tags of scene objects.
inline constexpr std::string_view TAG_MapRoot = "MapRoot";
// The views point at string literals, which last for the whole run, so they can be copied and
// stored freely. A literal also ends in a null character, so data() of an uncut view suits
// functions that take a C string.
inline constexpr std::string_view TAG_Mapper = "Mapper";
inline constexpr std::string_view TAG_CameraComponentTerritory = "CameraComponentTerritory";
// The battle camera has the bare tag, which is also the beginning of the other camera component
// tags. A test for a prefix would match those of the field and the world map too, so compare the
// whole text.
inline constexpr std::string_view TAG_CameraComponentBattle = "CameraComponent";
inline constexpr std::string_view TAG_CameraComponentField = "CameraComponentField";
inline constexpr std::string_view TAG_CameraComponentSeamless = "CameraComponentSeamless";
inline constexpr std::string_view TAG_CameraComponentWorldMap = "CameraComponentWorldMap";
inline constexpr std::string_view TAG_CameraComponentSniperView = "CameraComponentSniperView";
// The same text also names a layer. LAYER_Ground is an int and this is a string, so the two can't
// be swapped by mistake.
inline constexpr std::string_view TAG_Ground = "Ground";
inline constexpr std::string_view TAG_SmartWater = "SmartWater";
inline constexpr std::string_view TAG_GameCameraController = "GameCameraController";
inline constexpr std::string_view TAG_MainDirectionalLight = "MainDirectionalLight";
inline constexpr std::string_view TAG_ProjectorShadowTargetRoot = "ProjectorShadowTargetRoot";
// This text is also the beginning of ProjectorShadowTargetRoot, so here too only a comparison of
// the whole text tells the two apart.
inline constexpr std::string_view TAG_ProjectorShadow = "ProjectorShadow";
inline constexpr std::string_view TAG_Structure = "Structure";
// The spelling is part of the tag. A change here needs the same change on the scene objects that
// carry it.
inline constexpr std::string_view TAG_PlateCollition = "PlateCollition";
inline constexpr std::string_view TAG_PawnObjectRoot = "PawnObjectRoot";
inline constexpr std::string_view TAG_GoalPoint = "GoalPoint";
inline constexpr std::string_view TAG_GoalPointRoot = "GoalPointRoot";
inline constexpr std::string_view TAG_ShadowCamera = "ShadowCamera";
inline constexpr std::string_view TAG_BattlePointRoot = "BattlePointRoot";
inline constexpr std::string_view TAG_CameraComponentMachineGunView = "CameraComponentMachineGunView";
inline constexpr std::string_view TAG_CameraComponentGuildAlliance = "CameraComponentGuildAlliance";

// Music and ambience.
inline constexpr std::string_view BGM_Intro = "bgm_intro";
// Shares its track with BGM_FORGOTTENLAB_BATTLE, so the key of the playing track doesn't tell
// which of the two is meant.
inline constexpr std::string_view BGM_Login = "bgm_battle_03";
inline constexpr std::string_view BGM_Territory = "bgm_territory_00";
inline constexpr std::string_view BGM_Territory2 = "bgm_territory_01";
// The numbers run against the names here: BGM_Field is track 02 and BGM_Field2 is track 01, while
// the two territory tracks count upward from 00.
inline constexpr std::string_view BGM_Field = "bgm_field_02";
inline constexpr std::string_view BGM_Field2 = "bgm_field_01";
inline constexpr std::string_view BGM_Battle = "bgm_battle_01";
inline constexpr std::string_view BGM_FieldBattle = "bgm_battle_04";
inline constexpr std::string_view BGM_BATTLE_WIN = "bgm_result_win";
inline constexpr std::string_view BGM_BATTLE_LOSE = "bgm_result_lose";
inline constexpr std::string_view BGM_FORGOTTENLAB = "bgm_forgottenlab";
// Holds its own copy of the key that BGM_Login has, so giving one of them a new track leaves the
// other as it is.
inline constexpr std::string_view BGM_FORGOTTENLAB_BATTLE = "bgm_battle_03";
inline constexpr std::string_view BGM_EXPLORE_BATTLE = "bgm_battle_05";
inline constexpr std::string_view BGM_CAROL = "bgm_carol_loop";
inline constexpr std::string_view BGM_SECRET_AGENT = "bgm_secret";
// This and the two sniper entries are ambience with sfx keys. The prefix of a key therefore
// doesn't separate background tracks from short sounds.
inline constexpr std::string_view BGM_MACHINE_GUN = "sfx_direct_amb_helicopter";
inline constexpr std::string_view BGM_SNIPER_DAY = "sfx_direct_amb_sniper_daytime";
inline constexpr std::string_view BGM_SNIPER_NIGHT = "sfx_direct_amb_sniper_night";

// Sounds, by key or by id.
inline constexpr std::string_view SFX_DIRECT_INTRO_02 = "sfx_direct_intro_sound_02";
inline constexpr std::string_view SFX_UI_BUTTON_CLICK = "sfx_ui_button_click";
inline constexpr std::string_view SFX_UI_BUTTON_CLICK_02 = "sfx_ui_button_click_02";
inline constexpr std::string_view SFX_UI_BUTTON_SLIDER = "sfx_ui_button_slider";
// The key belongs to the direct group although the constant says UI. Code that sorts sounds by
// prefix sees only the key.
inline constexpr std::string_view SFX_UI_PRODUCTION_COMPLETE = "sfx_direct_production_completed";
inline constexpr std::string_view SFX_UI_BUTTON_CHANGE = "sfx_ui_button_change";
inline constexpr std::string_view SFX_UI_BUTTON_ATTACK = "sfx_ui_button_attack";
inline constexpr std::string_view SFX_UI_BUTTON_BACK = "sfx_ui_button_back";
inline constexpr std::string_view SFX_UI_BUTTON_MISSILE = "sfx_ui_button_missile_production";
inline constexpr std::string_view SFX_UI_BUTTON_OPERATION = "sfx_ui_button_operation";
inline constexpr std::string_view SFX_UI_BUTTON_ELIMINATION = "sfx_ui_button_elimination";
inline constexpr std::string_view SFX_UI_BUTTON_USE_ITEM = "sfx_ui_button_use_item";
// The key speaks of a territory buff, not of a shield, so the constant is the better thing to
// search for.
inline constexpr std::string_view SFX_UI_BUTTON_USE_SHIELD = "sfx_ui_button_territorybuff";
inline constexpr std::string_view SFX_UI_BUTTON_DISMANTLE = "sfx_ui_button_dismantle";
// The numbers are 03 here and 02 for the static one, so neither can be derived from the other's
// name.
inline constexpr std::string_view SFX_UI_WHOOSH = "sfx_ui_whoosh_03";
inline constexpr std::string_view SFX_UI_STATIC_WHOOSH = "sfx_ui_whoosh_02";
inline constexpr std::string_view SFX_UI_BUTTON_PURCHASE = "sfx_ui_button_purchase";
inline constexpr std::string_view SFX_UI_BUTTON_FAIL = "sfx_ui_button_fail";
inline constexpr std::string_view SFX_UI_BUTTON_BUNKER_EVACUATION = "sfx_ui_button_bunker_evacuation";
// Borrows the sound of a battle skill. Replacing the sound behind this key changes it for both
// uses.
inline constexpr std::string_view SFX_UI_Heal = "sfx_battle_skill_emergencykit";
inline constexpr std::string_view SFX_UI_RESOURCE_ACQ = "sfx_ui_resource_acquisition";
inline constexpr std::string_view SFX_UI_BUTTON_ACQ = "sfx_ui_button_acquisition";
inline constexpr std::string_view SFX_UI_TECH_ACTIVATION = "sfx_ui_button_activation";
inline constexpr std::string_view SFX_UI_CHAPTER_TALK = "sfx_ui_chaptermission_popup01";
// The barrack and the two factories use facility keys, not ui keys, like SFX_UI_FACILITY_WORKSHOP
// below.
inline constexpr std::string_view SFX_UI_BARRACK = "sfx_facility_barrack";
inline constexpr std::string_view SFX_UI_VEHICLE_FACTORY = "sfx_facility_vehicle_factory";
inline constexpr std::string_view SFX_UI_AIRCRAFT_FACTORY = "sfx_facility_aircraft_factory";
inline constexpr std::string_view SFX_UI_CHAPTER_REWARD = "sfx_ui_button_chaptermission_reward";
inline constexpr std::string_view SFX_UI_GET_ITEM = "sfx_ui_get_item01";
inline constexpr std::string_view SFX_UI_FACILITY_WORKSHOP = "sfx_facility_workshop";
inline constexpr std::string_view SFX_UI_NEWMAIL = "sfx_ui_newmail";
inline constexpr std::string_view SFX_UI_CHANGENICKNAME = "sfx_ui_username_change";
inline constexpr std::string_view SFX_UI_SEASONPASS_CLICK = "sfx_ui_paper_click";
inline constexpr std::string_view SFX_UI_ACQUISITION_FOOD = "sfx_ui_acquisition_food";
inline constexpr std::string_view SFX_UI_ACQUISITION_DOLLAR = "sfx_ui_acquisition_dollar";
inline constexpr std::string_view SFX_UI_ACQUISITION_OIL = "sfx_ui_acquisition_oil";
inline constexpr std::string_view SFX_UI_ACQUISITION_IRON = "sfx_ui_acquisition_iron";
// Stands beside the four keys for single resources, which are food, dollar, oil and iron.
inline constexpr std::string_view SFX_UI_ACQUISITION_VARIOUS = "sfx_ui_acquisition_various";
inline constexpr std::string_view SFX_UI_REQUEST_SUPPORT = "sfx_ui_requestsupport";
inline constexpr std::string_view SFX_DIRECT_MACHINGUN_BLANK = "sfx_direct_guild_machinegun_blank";
inline constexpr std::string_view SFX_DIRECT_MACHINGUN_RELOAD = "sfx_direct_guild_machinegun_reload";
inline constexpr std::string_view SFX_DIRECT_MACHINGUN_EXHAUSTION = "sfx_direct_guild_machinegun_exhaustion";
inline constexpr std::string_view SFX_DIRECT_DEMOLITING = "sfx_direct_button_demoliting";
// The three keys differ only in their last two digits, which start at 01 and not at 00.
inline constexpr std::string_view SFX_DIRECT_CONTAINER_DURABILITY01 = "sfx_direct_container_durability01";
inline constexpr std::string_view SFX_DIRECT_CONTAINER_DURABILITY02 = "sfx_direct_container_durability02";
inline constexpr std::string_view SFX_DIRECT_CONTAINER_DURABILITY03 = "sfx_direct_container_durability03";
inline constexpr std::string_view SFX_FACILITY_ARTILLERY = "sfx_facility_artillery";
inline constexpr std::string_view SFX_UI_BUTTON_STORE = "sfx_ui_button_store";
inline constexpr std::string_view SFX_UI_BUTTON_GUILD = "sfx_ui_button_guild";
inline constexpr std::string_view SFX_UI_BUTTON_MAILBOX = "sfx_ui_button_mailbox";
inline constexpr std::string_view SFX_UI_BUTTON_INVENTORY = "sfx_ui_button_inventory";
inline constexpr std::string_view SFX_UI_BUTTON_HERO = "sfx_ui_button_hero";
inline constexpr std::string_view SFX_UI_BUTTON_PUB = "sfx_ui_button_pub";
inline constexpr std::string_view SFX_UI_BUTTON_EVENT = "sfx_ui_button_event";
inline constexpr std::string_view SFX_UI_BUTTON_COMMAND = "sfx_ui_button_command";
inline constexpr std::string_view SFX_UI_BUTTON_LEFT_MISSION = "sfx_ui_button_mission";
inline constexpr std::string_view SFX_UI_BUTTON_RANKING = "sfx_ui_button_ranking";
inline constexpr std::string_view SFX_FIELD_COUNTDOWN = "sfx_field_countdown";
inline constexpr std::string_view SFX_FIELD_DRONE = "sfx_field_drone";
inline constexpr std::string_view SFX_FIELD_CONSTRUCTION = "sfx_field_construction";
inline constexpr std::string_view SFX_FIELD_JEWEL_MINE = "sfx_field_jewel_mine";
inline constexpr std::string_view SFX_FIELD_OUTPOST_BASE = "sfx_field_outpost_base";
// The key has the facility prefix, unlike the other string keys named SFX_FIELD.
inline constexpr std::string_view SFX_FIELD_HEADQUARTER = "sfx_facility_headquarter";
inline constexpr std::string_view SFX_FIELD_OBSERVATION = "sfx_field_observation_plane";
inline constexpr std::string_view SFX_BATTLE_SKILL_AIM = "sfx_battle_skill_aim";
inline constexpr std::string_view SFX_FIELD_MINE_ACQUISITION = "sfx_field_mine_acquisition";
inline constexpr std::string_view SFX_BATTLE_SKILL_SCREEN_SWITCHING = "sfx_battle_skill_screen_switching";
inline constexpr std::string_view SFX_BATTLE_ATTACK_ALARM = "sfx_battle_attackalarm";
// The key ends in gunblank while the constant ends in GUNBLACK. The key is what finds the sound.
inline constexpr std::string_view SFX_DIRECT_SNIPER_GUNBLACK = "sfx_direct_sniper_gunblank";
// From here on sounds are named by number. An int doesn't convert to a string_view, so the
// compiler refuses an id where a key is expected.
inline constexpr int SFX_HERO_GRADE_UP = 14210;
inline constexpr int SFX_FILED_WARP_START = 14211;
inline constexpr int SFX_FILED_WARP_END = 14212;
inline constexpr int SFX_FIELD_RAID_SUMMON_SOUND = 14213;

// Effects, by key or by id.
inline constexpr std::string_view FX_TOGGLEUI = "FX_UI_BUTTON_ACTIVATION_01";
// Differs from FX_TOGGLEUI only in the final digit, so a shortened key would not tell the two
// buttons' effects apart.
inline constexpr std::string_view FX_TOGGLEUI_EXPLOREBATTLE = "FX_UI_BUTTON_ACTIVATION_02";
inline constexpr std::string_view FX_ON_SKILLPOINT_FULL_KEY = "FX_UI_SKILLCOMPLETE";
inline constexpr std::string_view FX_SKILL_ICON_ACTIVE_KEY = "FX_UI_SKILLICONACTIVE";
inline constexpr std::string_view FX_LP_GAIN_KEY = "FX_UI_SKILLCHARGING";
// This is the key of FX_LP_GAIN_KEY with a suffix, so a search by prefix for the shorter one finds
// both.
inline constexpr std::string_view FX_LP_GAIN_ENERGY_TANK_KEY = "FX_UI_SKILLCHARGING_ENERGY_TANK";
inline constexpr std::string_view FX_STATUS_EFF = "FX_UI_STATEBUFF_01";
inline constexpr std::string_view FX_UI_PASSIVEINFO = "FX_UI_PASSIVEINFO";
inline constexpr std::string_view FX_UI_DAMAGETEXT = "FX_UI_DAMAGETEXT";
// Effect ids and sound ids are both plain ints. The compiler doesn't notice when one is passed for
// the other, so the FX or SFX in the name is the only hint.
inline constexpr int FX_BATTLE_STATEBUFF_01 = 4001;
inline constexpr int FX_BATTLE_STATEBUFF_02 = 4002;

// The type and constexpr hold for each name up to the semicolon, so a name added to such a list is
// a constant too.
inline constexpr std::string_view ASSET_BUNDLE_PROJECTILE = "projectile", MOVE_ISLE_ASSETNAME = "fovc_etc_move_isle",
                                  TROOP_ASSETNAME = "fovc_etc_troop";
// The texts follow no common pattern: one has Snapshot in the singular and another has no prefix.
// Use the constants instead of putting a name together.
inline constexpr std::string_view SNAPSHOT_INFRARED = "Infrared_Snapshot", SNAPSHOT_DEFAULT = "Snapshots",
                                  SANPSHOT_SNIPER = "Sniper_Snapshots";
// The text repeats the constant's name letter by letter. Renaming the constant must not change the
// text, which is what other data would have to match.
inline constexpr std::string_view HEROPICE_PACKAGE_01 = "HEROPICE_PACKAGE_01",
                                  HEROPICE_PACKAGE_02 = "HEROPICE_PACKAGE_02",
                                  HEROPICE_PACKAGE_03 = "HEROPICE_PACKAGE_03";
inline constexpr std::string_view COMMANDER_EQUIP_PACKAGE_01 = "COMMANDER_EQUIP_PACKAGE_01",
                                  COMMANDER_EQUIP_PACKAGE_02 = "COMMANDER_EQUIP_PACKAGE_02",
                                  COMMANDER_EQUIP_PACKAGE_03 = "COMMANDER_EQUIP_PACKAGE_03";
inline constexpr std::string_view HERO_ETHAN_SPRITEKEY = "SPR_PORT_HERO_ROUND_03";

// These are counts. An index that starts at 0 therefore ends one below, for example at 3 for
// MAX_TROOP_SQUAD_COUNT.
inline constexpr int MAX_SQUAD_UNIT_COUNT = 21, MAX_TROOP_SQUAD_COUNT = 4, MAX_TROOP_COUNT_PER_TEAM = 10;
inline constexpr int TEAM_SQUAD_KIND_REVISE_VALUE = 1000;
// One step leads from the minimum to the maximum, so the only speeds are 1 and 2. Whole numbers
// this small are exact in a float, so comparing with the limits is reliable.
inline constexpr float MAX_BATTLE_TIME_SCALE = 2, MIN_BATTLE_TIME_SCALE = 1, BATTLE_TIME_SCALE_STEP = 1;
// The type is unsigned, so subtracting a later turn from an earlier one wraps to a huge number
// instead of going below zero.
inline constexpr std::uint64_t BATTLE_ACTUAL_TURN_HZ = 8;                                   // turns a second
// 1000 / 8 is exactly 125. Integer division drops any rest: 7 turns a second would give 142 and
// lose 6 milliseconds each second, so a new rate should divide 1000.
inline constexpr std::uint64_t BATTLE_TIME_PER_ACTUAL_TURN = 1000 / BATTLE_ACTUAL_TURN_HZ;  // milliseconds
// At 60 frames a second this takes 12 frames, at 20 only 4.
inline constexpr float ANIM_TRANSITION_DURATION = 0.2f;                                     // seconds
inline constexpr int UI_NPC_MODEL_KIND_DEPOT = 1001, UI_NPC_MODEL_KIND_LAB = 1002,
                     UI_NPC_MODEL_KIND_RESOURCESHOP = 1003;
// The bullet has one kind as a bullet and another as an item. They differ by just 1, so a mix-up
// is easy to overlook.
inline constexpr int SNIPER_RIFLE_BULLET_KIND = 92001, SNIPER_RIFLE_BULLET_ITEM_KIND = 92002;
// The values are equal but independent, so either change of scene can be tuned alone.
inline constexpr float CHANGE_SCENE_REDUCE_TIME_TERRITORY = 0.5f, CHANGE_SCENE_REDUCE_TIME_FIELD = 0.5f;
// A factor: a length of 100 becomes 130.
inline constexpr float harborHUDScale = 1.3f;

namespace Field {
// 1024 fits in 16 bits, but 1024 * 1024 = 1048576 doesn't. The product is computed as an int and
// must stay in one or in a wider type; cut to 16 bits it would be 0.
inline constexpr std::uint16_t CellMax = 1024, CellMaxX = 1024, CellMaxY = 1024;
}

namespace FactorySetting {  // defaults of the display
inline constexpr int RESOLUTION_VERSION = 3;
// The shorter side, 720, equals LIMIT_SHORTAXIS_MAX, so the default lies right at the upper limit.
// Change the two together.
inline constexpr ScreenSize RESOLUTION{1280, 720};
// The minimum is three quarters of the maximum. In the shape of the default resolution that is 960
// x 540.
inline constexpr int LIMIT_SHORTAXIS_MAX = 720, LIMIT_SHORTAXIS_MIN = 540;
inline constexpr float LIMIT_LOWEST_DPI = 132;
inline constexpr bool AUTO_ROTATION = true;
inline constexpr int MARGIN_IOS_NOTCH = 60, MARGIN_IOS_HOMEBAR = -1;
// A frame gets about 16.7, 33.3 or 50 milliseconds. On a 60 Hz screen that is one, two or three
// refreshes, so frames stay evenly spaced.
inline constexpr int LIMIT_FRAMERATE_HIGH = 60, LIMIT_FRAMERATE_MEDIUM = 30, LIMIT_FRAMERATE_LOW = 20;
}  // namespace FactorySetting

namespace PoolGroup {
// The text isn't always the constant's name: FIELD_BATTLE_EFFECT is FAEFFECT and FIELD_ISLE has no
// underscore. Compare groups through the constants.
inline constexpr std::string_view DEFAULT = "DEFAULT", UI = "UI", UIEFFECT = "UIEFFECT", FIELD = "FIELD",
                                  TERRITORY = "TERRITORY", BATTLE = "BATTLE", FIELD_BATTLE_EFFECT = "FAEFFECT",
                                  FIELD_ISLE = "FIELDISLE", CUTSCENE = "CUTSCENE";
// This is an ordinary, non-empty name, so code has to test for it before it looks for a pool.
inline constexpr std::string_view IGNORE = "IGNORE";  // objects of this group have no pool
// Groups whose idle objects keep their animators running.
inline constexpr std::string_view RebindSafeGroup[] = {UIEFFECT, FIELD_BATTLE_EFFECT};
}  // namespace PoolGroup

// The cost of creating or changing an object of the field map, and how much may be spent in a frame.
namespace FieldCreationWeight {
// A budget of 30 pays for three new models or thirty new icons. Spawning and vanishing have
// separate values, so one can be raised without the other.
inline constexpr int permitSpawnValue = 30, permitVanishValue = 30;
// Turning an icon into a model costs 2 and the way back 1, both far less than the 10 for a new
// model. A budget of 30 covers 15 changes to models.
inline constexpr int MakeIcon = 1, MakeModel = 10, ChangeIconToModel = 2, ChangeModeltoIcon = 1;
}  // namespace FieldCreationWeight

}  // namespace game::Defines
