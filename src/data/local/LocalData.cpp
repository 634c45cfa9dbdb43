/*
 * Defines the settings listed in LocalData.def and builds the keys under which they are stored. A
 * key can contain the server type, the account id and the player's id, so the same setting has a
 * separate value for each of them. Cached values don't notice when these parts change, which is
 * why `Initialize` and the `Apply` functions drop them. The functions that take a server type go
 * straight to PlayerPrefsX and can therefore reach servers other than the current one.
 */
#include "data/local/LocalData.h"

#include <map>

#include "core/EnumNames.h"
#include "data/local/CacheValue.inl"
#include "engine/Device.h"
#include "engine/Preferences.h"
#include "net/RuntimeData.h"
#include "platform/servers/S3URL.h"
#include "world/sound/SoundManager.h"

namespace game {

// The members are instantiated here, where CacheValue.inl is included, for files that only include
// the class.
template class CacheValue<bool>;
template class CacheValue<int>;
template class CacheValue<std::int64_t>;
template class CacheValue<float>;
template class CacheValue<std::string>;
template class CacheValue<ObjID>;
template class CacheValue<EnumAuthServerType>;
template class CacheValue<EnumAuthStatus>;
template class CacheValue<EnumGraphicQuality>;
template class CacheValue<eFrameQuality>;

// Account ids are part of most keys, so they are cached instead of being decrypted each time.
static std::map<EnumAuthServerType, std::string> s_accountIDs;

// Clears the ids of all server types, since the next `GetAccountID` reads what it needs again.
static void ApplyAccountID(const std::string&) {
    s_accountIDs.clear();
}
// Player values have the user id in their keys. Once it differs, the cached ones belong to another
// player and must be read again.
static void ApplyUserID(const std::int64_t& before) {
    if (LocalData::UserID != before) CacheValueBase::Forget(LocalScope::User);
}
static void ApplyMuteBGM(const bool&) {
    SoundManager::UpdateBGMOption();
}
static void ApplyMuteSFX(const bool&) {
    SoundManager::UpdateSFXOption();
}

// The name itself becomes the stored key, so renaming a setting loses the players' values. Further
// arguments of an entry go on to the constructor, and `__VA_OPT__` adds the comma only if there
// are some.
#define LOCAL(scope, type, name, value, ...) \
    CacheValue<type> LocalData::name(LocalScope::scope, #name, value __VA_OPT__(, ) __VA_ARGS__);
#include "data/local/LocalData.def"
#undef LOCAL

static CacheValue<eFrameQuality> s_frameQuality(LocalScope::Common, "FrameQuality", eFrameQuality::None);

// The stored names differ from the offered ones: `Default` is slow, `Maximum` is fast, and the
// rest, including the initial `None`, is normal. The assignment below must stay the exact reverse.
LocalData::FrameQualityValue::operator eFrameQuality() const {
    switch (s_frameQuality) {
        case eFrameQuality::Default:
            return eFrameQuality::SlowDefined;
        case eFrameQuality::Maximum:
            return eFrameQuality::FastDefined;
        default:
            return eFrameQuality::NormalDefined;
    }
}
void LocalData::FrameQualityValue::operator=(eFrameQuality quality) {
    s_frameQuality = quality == eFrameQuality::SlowDefined   ? eFrameQuality::Default
                     : quality == eFrameQuality::FastDefined ? eFrameQuality::Maximum
                                                             : eFrameQuality::None;
}

// A reference, so that the caller can replace the default itself; a stored language isn't changed
// by that.
std::string& LocalData::DefaultLanguage() {
    return Language.DefaultValue;
}

// Keys

std::string CacheValueBase::KeyFullName() const {
    // Common values have the bare name as their key and are shared by all servers and players.
    switch (m_scope) {
        case LocalScope::Auth:
            return LocalData::MakeAuthServerKey(m_key);
        case LocalScope::Account:
            return LocalData::MakeAccountKey(m_key);
        case LocalScope::User:
            return LocalData::MakeUserIDKey(m_key);
        default:
            return std::string(m_key);
    }
}

std::string LocalData::MakeAuthServerKey(std::string_view name) {
    return MakeAuthServerKey(S3URL::GetAuthServerType(), name);
}
std::string LocalData::MakeAuthServerKey(EnumAuthServerType authServerType, std::string_view name) {
    return EnumText(authServerType).append("_").append(name);
}
// The key begins with that of the account id itself. This can't change, since players' files contain such keys.
std::string LocalData::MakeAccountKey(std::string_view name) {
    const EnumAuthServerType type = S3URL::GetAuthServerType();
    // With server type text "Live", account "abc" and name "Foo", this gives
    // "Live_AccountIDLive_abc_Foo", provided that the key of `AccountID` is its name.
    return MakeAuthServerKey(type, AccountID.Key()) + MakeAuthServerKey(type, GetAccountID(type)) + "_" +
           std::string(name);
}
// Joins server, account and player: "Live_abc_42_Foo" for user 42. Before a login the id parts are
// empty or 0, which gives a key of its own.
std::string LocalData::MakeUserIDKey(std::string_view name) {
    const EnumAuthServerType type = S3URL::GetAuthServerType();
    return MakeAuthServerKey(type, GetAccountID(type)) + "_" + std::to_string(UserID) + "_" + std::string(name);
}
void LocalData::DeleteKey(std::string_view key) {
    PlayerPrefsX::DeleteKey(key);
}

// Start-up and resets

static void ForgetAll() {
    // Only the copies in memory go; the stored values stay and are read again when needed.
    s_accountIDs.clear();
    for (const LocalScope scope : {LocalScope::Common, LocalScope::Auth, LocalScope::Account, LocalScope::User}) {
        CacheValueBase::Forget(scope);
    }
}

static bool IsOutdated() {
    const std::string key = LocalData::LocalDataVersion.KeyFullName();
    // Read past the cache, with -1 for a version that is missing or unreadable. With `DataVersion`
    // 2, a stored 1 is outdated and a stored 2 isn't.
    const int version = PlayerPrefsX::GetInt32(key, -1);
    if (version >= 0) return version < LocalData::DataVersion;
    // If the version is lost or can't be read, the other settings are all the more worth keeping.
    return !PlayerPrefsX::IsStored(key) && !engine::preferences().damaged();
}

// The order matters: the cache is dropped first so that nothing from the last server or account is
// used, and the old version is judged before the new one is written. Calling this again does no
// harm to current settings.
void LocalData::Initialize() {
    ForgetAll();
    if (IsOutdated()) PlayerPrefsX::DeleteAll();
    LocalDataVersion = DataVersion;
    if (LocalGraphicSettingVersion < GraphicSettingVersion) {
        const bool isAndroid = engine::device().platform == engine::Platform::Android;
        // `END` replaces the chosen quality, except on Android when coming from version 1. Version
        // 2 is reset on Android too.
        if (LocalGraphicSettingVersion != 1 || !isAndroid) Graphic_Quality = EnumGraphicQuality::END;
        LocalGraphicSettingVersion = GraphicSettingVersion;
    }
    // Turns the old switch into a frame quality once. Clearing it keeps the next start from
    // overriding what the player chooses later.
    if (PowerSaving) {
        FrameQuality = eFrameQuality::SlowDefined;
        PowerSaving = false;
    }
}

void LocalData::Reset() {
    PlayerPrefsX::DeleteAll();
    // Needed after the deletion, since the cache would still give the deleted values. It also
    // writes the current versions again.
    Initialize();
}

void LocalData::ResetCachedAuthKey() {
    AuthEncryptKey = "";
    ShouldRelogin = false;
    RuntimeData::ClearReloginCount();
}

void LocalData::ResetAccountInfo() {
    ResetCachedAuthKey();
    AccountID = "";
    AccountPW = "";
    AccountNo = 0;
    UserID = 0;
    // Comes after the ids are cleared, so that values of the account and player are next looked up
    // without the old ids.
    Initialize();
    engine::preferences().purge();  // else the last login could still be read from the file
}

// Login and address for each kind of server

static std::string Get(EnumAuthServerType authServerType, std::string_view name) {
    return PlayerPrefsX::GetString(LocalData::MakeAuthServerKey(authServerType, name));
}
static void Set(EnumAuthServerType authServerType, std::string_view name, const FormatArgument& value) {
    PlayerPrefsX::SetData(LocalData::MakeAuthServerKey(authServerType, name), value);
}

// An empty id is cached as well, so a server without a login isn't read each time. If reading
// throws, no entry is left, because the right side of the assignment is evaluated first.
std::string LocalData::GetAccountID(EnumAuthServerType authServerType) {
    const auto known = s_accountIDs.find(authServerType);
    if (known != s_accountIDs.end()) return known->second;
    return s_accountIDs[authServerType] = Get(authServerType, AccountID.Key());
}
void LocalData::SetAccountID(EnumAuthServerType authServerType, std::string_view value) {
    Set(authServerType, AccountID.Key(), value);
    // After the write, so that the next key is built with the new id.
    s_accountIDs.clear();
}
std::string LocalData::GetAccountPW(EnumAuthServerType authServerType) {
    return Get(authServerType, AccountPW.Key());
}
void LocalData::SetAccountPW(EnumAuthServerType authServerType, std::string_view value) {
    Set(authServerType, AccountPW.Key(), value);
}
std::string LocalData::GetAuthUrl(EnumAuthServerType authServerType) {
    return Get(authServerType, "AuthUrl");
}
void LocalData::SetAuthUrl(EnumAuthServerType authServerType, std::string_view value) {
    Set(authServerType, "AuthUrl", value);
}
std::string LocalData::GetGameServerName(EnumAuthServerType authServerType) {
    return Get(authServerType, "GameServerName");
}
void LocalData::SetGameServerName(EnumAuthServerType authServerType, std::string_view value) {
    Set(authServerType, "GameServerName", value);
}
std::string LocalData::GetLastGameServerIP(EnumAuthServerType authServerType) {
    return Get(authServerType, "GameServerIP");
}
void LocalData::SetGameServerIP(EnumAuthServerType authServerType, std::string_view value) {
    Set(authServerType, "GameServerIP", value);
}
// 0 means that no port is stored or that it can't be read as a number.
int LocalData::GetGameServerPort(EnumAuthServerType authServerType) {
    return PlayerPrefsX::GetInt32(MakeAuthServerKey(authServerType, "GameServerPort"), 0);
}
void LocalData::SetGameServerPort(EnumAuthServerType authServerType, int value) {
    Set(authServerType, "GameServerPort", value);
}

}  // namespace game
