#pragma once

#include "Engine/Core/Bytes.h"
#include "Engine/Core/Event.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Ptr.h"
#include "Engine/Scene/SceneObject.h"
#include "Project/Global/DisplayText.h"

#include <map>

// Many sources include this header, so it declares these types instead of including their headers.
class AlertPopup;
class Atlas;
class Camera;
class LoadingPopup;
class Picture;
class QLoadingPopup;
class Sprite;
class Texture;
class Widget;
struct CommonCBData;
struct HeroUnitData;
struct InAppLink;
struct SpriteMessageData;
enum class AlertType : int;
enum class Ease : int;
enum class Key : int;

namespace GLEnum
{
enum class BuffEffectType : int;
enum class BuildingType : int;
enum class CompleteType : int;
enum class KingdomActionType : int;
enum class MessageImageType : int;
enum class QuestRewardType : int;
enum class UnitSexType : int;
} // namespace GLEnum

// Who wrote a link. Placeholders in the server's links are replaced with the player's data. In players' links they must
// stay as they are, or the writer could find out the data of whoever taps the link.
enum class LinkSource
{
    Server,
    Player
};

// The global object: it starts the managers, holds the interface root, and offers what every screen needs.
class GL
{
public:
    using ObjectRef = const Ref<SceneObject>&;
    // Receives true only if the dialog was closed with OK.
    using CallBack = Handler<bool>;
    using CallBackDict = std::map<int, CallBack>;
    using Lines = std::vector<SpriteMessageData>;
    using Loaded = Ref<SceneObject>;
    using AtlasPtr = std::shared_ptr<Atlas>;
    using TexturePtr = std::shared_ptr<Texture>;

    static GL& Inst();
    GL();

    // ---- Starting the game in stages (GL.cpp)

    void Start();
    void InitLang();
    void InitManagers();
    void InitAfterManagers();
    bool IsInitManager() const { return m_InitManager; }

    // ---- Font for titles

    // Sets the font of titles, and the regional forms of Han characters, for the current language. Called whenever the
    // texts of a language have been loaded.
    void GetTitleFont();

    // ---- Root object of the interface

    // The root of the interface. It's created on first use.
    Ref<SceneObject> GameUIRootObj();

    // ---- Address of the game in the app store

    const std::string& MarketURL() const { return m_MarketURL; }
    void SetMarketURL(std::string url) { m_MarketURL = std::move(url); }

    // ---- The server's current notice to players

    // The ID of the server's current notice, or -1.
    int64_t NoticeID() const { return m_NoticeID; }
    void SetNoticeID(int64_t id) { m_NoticeID = id; }

    // ---- Whether a purchase in the app store is in progress

    // Whether a store purchase is running. If so, the maps don't ask the server for changes when the game resumes.
    bool IsExternalProcessing() const { return m_IsExternalProcessing; }
    void SetIsExternalProcessing(bool running) { m_IsExternalProcessing = running; }

    // ---- Popups that the next map opens

    // When the next town or shrine has faded in, it opens the popup of this building.
    GLEnum::BuildingType TargetBuildingType() const { return m_TargetBuildingType; }
    void SetTargetBuildingType(GLEnum::BuildingType type) { m_TargetBuildingType = type; }
    int TargetTabIndex() const { return m_TargetTabIndex; }
    void SetTargetTabIndex(int index) { m_TargetTabIndex = index; }
    int TargetSubTabIndex() const { return m_TargetSubTabIndex; }
    void SetTargetSubTabIndex(int index) { m_TargetSubTabIndex = index; }
    // When the next town, shrine or army-base map has faded in, it opens a popup about this hero. -1 for no hero.
    int64_t TargetHeroHiredID() const { return m_TargetHeroHiredID; }
    void SetTargetHeroHiredID(int64_t hiredID) { m_TargetHeroHiredID = hiredID; }
    void ForgetTargets()
    {
        m_TargetBuildingType = GLEnum::BuildingType{-1};
        m_TargetTabIndex = m_TargetSubTabIndex = 0;
        m_TargetHeroHiredID = -1;
    }

    // ---- Position of the next visual effect

    Vec2 EffectPosition() const { return m_EffectPosition; }
    void SetEffectPosition(Vec2 position) { m_EffectPosition = position; }

    // ---- The last replayed story

    // The ID of the story (visual novel) that the player last chose to replay.
    int m_LastVNID = -1;

    // ---- Test server, frame rate and vibration (GL.Device.cpp)

    static bool IsTestServer();
    static int FrameRate();
    static void SetFrameRate(int framesPerSecond);
    // Seconds between two redraws of the progress bar of a task.
    static float ProgressIntevalTime(int64_t totalTime);
    bool VibrateOn() const { return m_VibrateOn; }
    void SetVibrateOn(bool on) { m_VibrateOn = on; }
    void Vibrate() const;

    // ---- Quitting the game

    static void ApplicationExit();

    // ---- Opening links (GL.Links.cpp)

    // Opens a web or store address of the game. Placeholders in the address are replaced with the player's data.
    static void GoURL(const std::string& url);
    // Opens a web address, or a screen of the game if the URL is an `InAppLink`. Anything else does nothing.
    void OpenCustomURL(const std::string& url, LinkSource source);
    void GoCustomerPage();
    void GoGuestCustomerPage();
    // Raised when the shop or the attendance book should open, for instance after a tap on a link.
    Event<const InAppLink&> OnScreenAsked;

    // ---- The interface camera and screen proportions (GL.Camera.cpp)

    Ref<SceneObject> UICameraObj();
    Camera& UICamera();
    float UICameraSize();
    float UICameraRatio();
    Vec2 UICameraScreenSize();
    static float SysResRatio();
    // The screen's width divided by its height, limited to the range from 1.5 to 2.1.
    static float UIResRatio();
    static void AdjustUICameraPixelRect(Camera& camera);
    void AdjustCameraPixelRect(Camera& camera);
    // The largest camera size at which a picture of this width still fills the view.
    static float GetMaxCamSize(float width);

    // ---- Resizing pictures and widgets

    // `StretchToFill` scales `size` in proportion until it covers the camera's view, `StretchToFit` until it fits into
    // the view.
    static Vec2 StretchToFill(const Camera& camera, Vec2 size);
    static Vec2 StretchToFit(const Camera& camera, Vec2 size);
    // These two resize a widget in the same way, for the view of the interface camera.
    void StretchToFill(Widget& widget, float widthOffset = 0);
    void StretchToFit(Widget& widget);
    // Despite its name, this makes the widget cover the camera's view, as `StretchToFill` does.
    static void StretchToFitRenderCam(const Camera& camera, Widget& widget);
    static void StretchToFullScren(const Camera& camera, Widget& widget, Vec2 offSetPos = {});
    // Resizes a widget and its touch area. The size is in the parent's units, whatever scale the widget has.
    static void StretchUIWidget(Widget& widget, float width, bool isShadowOffset = false);
    static void StretchUIWidget(Widget& widget, float width, std::convertible_to<float> auto height) = delete;
    static void StretchUIWidget(Widget& widget, Vec2 size, bool isShadowOffset = false);
    static void FixedSpriteRatio(Sprite& sprite);
    static void FixedSpriteRatioFitWidth(Picture& picture);

    // ---- Looking for a sprite in an atlas

    static bool HasAtlasSprite(const AtlasPtr& atlas, std::string_view spriteName);

    // ---- Moving a map's camera

    // The timing of `MoveDraggableCamera`, in seconds.
    struct CameraMove
    {
        float duration = 0;
        float delay = 0;
        // If empty, Ease::InOut.
        std::optional<Ease> method;
    };
    // Moves a map camera to a position, to an object, or to the centre of several objects. The view never leaves the
    // map.
    static void MoveDraggableCamera(Camera& camera, Vec2 targetWorldPosition, const CameraMove& move);
    static void MoveDraggableCamera(Camera& camera, ObjectRef targetObj, const CameraMove& move);
    static void MoveDraggableCamera(Camera& camera, const std::vector<Loaded>& targetObjs, const CameraMove& move);

    // ---- Handlers for text fields (GL.Binding.cpp)
    // Buttons are bound through View.

    // `InstallInputMsg` calls the handler with the text after each edit of the owner's text field. `InstallInputKeyMsg`
    // calls it for each key of the enum `Key`, such as Return. Adding the same handler twice has no effect.
    static void InstallInputMsg(ObjectRef owner, Handler<std::string> handler);
    static void InstallInputKeyMsg(ObjectRef owner, Handler<Key> handler);

    // ---- Removing a row from a list

    // Removes a row of a vertical list, and moves the rows below it up.
    static void DestroyListItemObject(ObjectRef listItemObj);

    // ---- Showing server errors (GL.Errors.cpp)

    // `CheckNTCommonCBData` returns true if the request succeeded. Otherwise it shows the error to the player, and then
    // takes the default action for the error's code. `failCallBack` replaces the default action for code 99 (`FAIL`),
    // `callBackDict` for the codes that it lists. Screens use the class `Reply`, not this function.
    bool CheckNTCommonCBData(const Ptr<CommonCBData>& cbData);
    bool CheckNTCommonCBData(const Ptr<CommonCBData>& cbData, CallBack failCallBack);
    bool CheckNTCommonCBData(const Ptr<CommonCBData>& cbData, const CallBackDict& callBackDict);
    void ShowNTErrorAlertPopup(const Ptr<CommonCBData>& cbData, CallBack failCallBack);
    // `staying` is called once the player has closed the alert, unless the error restarts or ends the game.
    void ShowNTErrorAlertPopup(const Ptr<CommonCBData>& cbData, const CallBackDict& callBackDict = {},
                               Handler<> staying = {});

    // ---- Standard actions after an error

    void DefaultSessionTimeoutCallBack();
    void DefaultCTVersionErrorCallBack();
    void DefaultCLVersionErrorCallBack();
    void DefaultBannedUserErrorCallBack();

    // ---- Covering the screen while the game waits

    // Shows a loading cover, which stays until all pointers that this function has returned are released.
    [[nodiscard]] std::shared_ptr<void> HoldLoadingPopup(bool isQuiet = false, float quietDelay = 0);
    // Shows the loading cover until `HideLoadingPopup`. For waiting on an outside service that may never answer: unlike
    // a held cover, this one also disappears when `ShowNTErrorAlertPopup` shows an error.
    void ShowLoadingPopup(const DisplayText& message = {});
    // Whether a cover is held (`HoldLoadingPopup`) or shown (`ShowLoadingPopup`).
    bool IsLoading() const;
    void ShowQLoadingPopup(float delay = 0);
    // Closes the loading cover, unless `HoldLoadingPopup` still holds it.
    void HideLoadingPopup();

    // ---- Dialogs (GL.Dialogs.cpp)
    // For an empty button caption, the standard one is used.

    void ShowAlertPopup(AlertType type, DisplayText title, DisplayText message, CallBack callBack, bool isBGClick);
    void ShowAlertPopup(DisplayText title, DisplayText message, CallBack callBack = {}, bool isBGClick = true);
    // On a test server, the message also contains `resCode`.
    void ShowAlertPopup(DisplayText title, DisplayText message, int resCode, CallBack callBack);
    void ShowConfirmPopup(DisplayText title, DisplayText message, CallBack callBack);
    void ShowAlertWithHeroPopup(DisplayText title, DisplayText message, Ptr<HeroUnitData> heroData, CallBack callBack);
    void ShowConfirmWithHeroPopup(DisplayText title, DisplayText message, Ptr<HeroUnitData> heroData,
                                  CallBack callBack);
    void ShowResourceReqConfirmPopup(AlertType type, DisplayText title, DisplayText subTitle, DisplayText detailMsg,
                                     DisplayText okBtnMsg, DisplayText cancelBtnMsg, const SpriteMessageData& line,
                                     CallBack callBack);
    void ShowResourceReqConfirmPopup(DisplayText title, DisplayText subTitle, const SpriteMessageData& line,
                                     CallBack callBack);
    void ShowDetailAlertPopup(AlertType type, DisplayText title, DisplayText subTitle, DisplayText detailMsg,
                              DisplayText okBtnMsg, DisplayText cancelBtnMsg, const Lines& lines, CallBack callBack);
    void ShowDetailAlertPopup(DisplayText title, DisplayText subTitle, DisplayText detailMsg, DisplayText okBtnMsg,
                              DisplayText cancelBtnMsg);
    void ShowDetailConfirmPopup(DisplayText title, DisplayText subTitle, DisplayText detailMsg, DisplayText okBtnMsg,
                                DisplayText cancelBtnMsg, CallBack callBack);
    void ShowDetailConfirmPopup(DisplayText title, DisplayText subTitle, const Lines& lines, CallBack callBack);
    void ShowTipAlertPopup(AlertType type, DisplayText title, DisplayText tip, DisplayText detailMsg,
                           DisplayText okBtnMsg, DisplayText cancelBtnMsg, const Lines& lines, CallBack callBack);
    void ShowTipConfirmPopup(DisplayText title, DisplayText tip, const Lines& lines, CallBack callBack);
    void ShowBannerPopup(DisplayText title, DisplayText message, std::string bannerImageName, CallBack callBack = {});

    void ShowOverOneMonthConfirmPopup(const std::string& subTitle, CallBack callBack);
    void ShowLackDiamondConfirmPopup();
    void ShowLackResourceConfirmPopup();
    void ShowLackElementPopup();
    void ShowExceedLineCountConfirmPopup(Message title, Message message);
    void ShowImmediateTaskConfirmPopup(int64_t remainingSeconds, CallBack callBack);
    void ShowImmediateTaskConfirmPopup(int64_t remainingSeconds, int64_t discountDia, CallBack callBack);
    void ShowImmediateTaskConfirmPopup(Message title, Message message, int64_t remainingSeconds, CallBack callBack);
    void ShowImmediateTaskConfirmPopup(Message title, Message message, int64_t remainingSeconds, int64_t discountDia,
                                       CallBack callBack);
    void ShowTechLackAlertPopup(Message title, Message message, GLEnum::BuffEffectType effectType, CallBack callBack);
    void ShowQuitConfirmPopup();
    void ShowNoResCodeAlertPopup(CallBack callBack = {});
    void ShowUnderConstPopup(const std::string& keyword);
    void ShowCrackLog();

    // ---- Toasts (GL.Effects.cpp)

    // Replaces the toast that is shown now. A `duration` of 0 stands for the standard duration of toasts.
    void ShowInstantMessage(DisplayText message, float duration = 0, float delay = 0);
    void ShowInstantMessage(Message message, const std::string& strData);
    // Shows the toast after those that are already queued.
    void ShowNewInstantMessage(const std::string& message);
    void ShowNIAPCommonErrorMessage(int code, const std::string& message);

    // ---- Animations of rewards and costs

    void ShowRewardEffect(Vec2 fromPos, GLEnum::QuestRewardType rewardType, int64_t rewardCount, float duration = 0.7f,
                          float scaleValue = 1);
    void ShowDiaConsumeEffect(Vec2 fromPos, int diaCount, float duration = 0.5f);
    void ShowFreeCardConsumeEffect(Vec2 fromPos, int cardCnt);

    // ---- Sounds for marches

    void PlayKingdomActionSound(GLEnum::KingdomActionType actionType, GLEnum::UnitSexType sexType);

    // ---- Functions that load widgets for many screens (GL.Loaders.cpp)
    // Anything that is missing is returned as null, also in the next two sections.

    // Loads a template as a child of `parent`, at the parent's origin and at scale 1.
    static Loaded LoadCommonSceneObject(ObjectRef parent, std::string_view path);
    static Loaded LoadCommonBuildingStateUI(ObjectRef in) { return LoadCommon(in, "BuildingStateUI"); }
    static Loaded LoadCommonBuildingInfoUI(ObjectRef in) { return LoadCommon(in, "BuildingInfoUI"); }
    static Loaded LoadCommonBuildingProfileUI(ObjectRef in) { return LoadCommon(in, "BuildingProfileUI"); }
    static Loaded LoadCommonArmUnitProfileUI(ObjectRef in) { return LoadCommon(in, "ArmUnitProfileUI"); }
    static Loaded LoadCommonHeroProfileUI(ObjectRef in) { return LoadCommon(in, "HeroProfileUI"); }
    static Loaded LoadCommonHeroWithUnitUI(ObjectRef in) { return LoadCommon(in, "HeroWithUnitUI"); }
    static Loaded LoadCommonHeroCollectionUI(ObjectRef in) { return LoadCommon(in, "HeroCollectionUI"); }
    static Loaded LoadCommonMiniHeroProfileUI(ObjectRef in) { return LoadCommon(in, "MiniHeroProfileUI"); }
    static Loaded LoadCommonMini2HeroProfileUI(ObjectRef in) { return LoadCommon(in, "Mini2HeroProfileUI"); }
    static Loaded LoadCommonBuildingHeroProfileUI(ObjectRef in) { return LoadCommon(in, "BuildingHeroProfileUI"); }
    static Loaded LoadCommonTechProfileUI(ObjectRef in) { return LoadCommon(in, "TechProfileUI"); }
    static Loaded LoadCommonLandProfileUI(ObjectRef in) { return LoadCommon(in, "LandProfileUI"); }
    static Loaded LoadCommonLandWithLoadProfileUI(ObjectRef in) { return LoadCommon(in, "LandWithLordProfileUI"); }
    static Loaded LoadCommonQuestProfileUI(ObjectRef in) { return LoadCommon(in, "QuestProfileUI"); }
    static Loaded LoadCommonShopItemProfileUI(ObjectRef in) { return LoadCommon(in, "ShopItemProfileUI"); }
    static Loaded LoadCommonBoardProfileUI(ObjectRef in) { return LoadCommon(in, "BoardProfileUI"); }
    static Loaded LoadCommonIconTextUI(ObjectRef in) { return LoadCommon(in, "IconTextUI"); }
    static Loaded LoadCommonDiplomacyUI(ObjectRef in) { return LoadCommon(in, "DiplomacyUI"); }
    static Loaded LoadCommonTransparentUI(ObjectRef in) { return LoadCommon(in, "TransparentUI"); }
    static Loaded LoadCommonGuildMarkUI(ObjectRef in) { return LoadCommon(in, "GuildMarkUI"); }
    static Loaded LoadCommonGuildInfoUI(ObjectRef in) { return LoadCommon(in, "GuildInfoUI"); }
    static Loaded LoadCommonGuildBuildingProfileUI(ObjectRef in) { return LoadCommon(in, "GuildBuildingProfileUI"); }
    static Loaded LoadCommonEventProfileUI(ObjectRef in) { return LoadCommon(in, "EventItemProfileUI"); }
    static Loaded LoadCommonItemSlotUI(ObjectRef in) { return LoadCommon(in, "ItemSlotUI"); }
    static Loaded LoadCommonItemUI(ObjectRef in) { return LoadCommon(in, "ItemUI"); }
    static Loaded LoadCommonRewardItemUI(ObjectRef in) { return LoadCommon(in, "RewardItemUI"); }
    static Loaded LoadCommonCorpsHeroUI(ObjectRef in) { return LoadCommon(in, "CorpsHeroUI"); }
    static Loaded LoadCommonCorpsSlotUI(ObjectRef in) { return LoadCommon(in, "CorpsSlotUI"); }
    static Loaded LoadCommonUserSymbolUI(ObjectRef in) { return LoadCommon(in, "UserSymbolUI"); }
    static Loaded LoadCommonSkillSlotUI(ObjectRef in) { return LoadCommon(in, "SkillSlotUI"); }
    static Loaded LoadCommonArmyBaseProfileUI(ObjectRef in) { return LoadCommon(in, "ArmyBaseProfileUI"); }
    static Loaded LoadCommonTipUI(ObjectRef in) { return LoadCommon(in, "TipUI"); }
    static Loaded LoadCommonCorpsProfileUI(ObjectRef in, bool isShrine);
    static Loaded LoadShopItemUI(ObjectRef in);

    // ---- Pictures from the asset archives

    // The atlas that holds this sprite.
    AtlasPtr LoadResMgrHeroProfileAtlas(const std::string& spriteName);
    AtlasPtr LoadResMgrArmUnitProfileAtlas();
    AtlasPtr LoadResMgrTechProfileAtlas();
    AtlasPtr LoadResMgrShopItemProfileAtlas();
    AtlasPtr LoadResMgrQuestNBoardProfileAtlas();
    AtlasPtr LoadResMgrGuildBuildingProfileAtlas();
    AtlasPtr LoadResMgrEventProfileAtlas();
    AtlasPtr LoadResMgrHeroSkillIconAtlas();
    AtlasPtr LoadResMgrGuildMarkAtlas();
    AtlasPtr LoadResMgrItemProfileAtlas();
    AtlasPtr LoadResMgrUserSymbolAtlas();
    AtlasPtr LoadResMgrFeedbackProfileAtlas();
    TexturePtr LoadResMgrVNBGTexture(const std::string& name);
    TexturePtr LoadResMgrVNEffectTexture(const std::string& name);
    TexturePtr LoadResMgrVNMapTexture(const std::string& name);
    TexturePtr LoadResMgrVNCharacterTexture(const std::string& folderName, const std::string& name);
    TexturePtr LoadResMgrVNCharacterEffectTexture(const std::string& name);
    TexturePtr LoadResMgrInGameBGTexture(const std::string& name);
    TexturePtr LoadResMgrTerritoryBGTexture() { return LoadResMgrInGameBGTexture("Territory_BG"); }
    TexturePtr LoadResMgrKingdomBGTexture() { return LoadResMgrInGameBGTexture("Kingdom_BG"); }
    TexturePtr LoadResMgrWorldBGTexture() { return LoadResMgrInGameBGTexture("World_BG"); }
    TexturePtr LoadResMgrWorldStartBGTexture() { return LoadResMgrInGameBGTexture("ArmyBase_BG"); }
    TexturePtr LoadResMgrArmyBaseBGTexture(int worldID);

    // ---- Pictures and files built into the game

    static TexturePtr LoadResMgrHeroGradeGuideTexture(int grade);
    static TexturePtr LoadMessageImageTexture(GLEnum::MessageImageType imageType);
    static TexturePtr LoadStartBGTexture(int chapter);
    static TexturePtr LoadStartIntroBGTexture(const std::string& fileName);
    static TexturePtr LoadStartDecoTexture(int value);
    static TexturePtr LoadStartIntroTexture();
    // `path` includes the file's extension.
    static std::optional<std::string> LoadResourceTextAsset(std::string_view path)
    {
        return LoadResourceBytesAsset(path);
    }
    static std::optional<Bytes> LoadResourceBytesAsset(std::string_view path);

    // ---- Number at the end of an atlas's name

    // The number in the last two characters of the atlas's name, or 0.
    static int GetAtlasNumber(const AtlasPtr& atlas);

private:
    static Loaded LoadCommon(ObjectRef parent, std::string_view widget);
    Ref<AlertPopup> OpenDialog(AlertType type, DisplayText title, DisplayText message, CallBack callBack);
    void ShowErrorAlert(const CommonCBData& cbData, CallBack action, float autoConfirmSeconds = 0);
    void WaitForServer(const Ptr<CommonCBData>& cbData);
    void CloseIdleCover();

    Ref<SceneObject> m_GameUIRootObj;
    Ref<Camera> m_UICamera;
    bool m_InitManager = false;

    Ref<LoadingPopup> m_LoadingPopup;
    Ref<QLoadingPopup> m_QLoadingPopup;
    std::weak_ptr<void> m_CoverHold;
    bool m_IsCoverShown = false; // set by ShowLoadingPopup, not by HoldLoadingPopup

    bool m_VibrateOn = true;
    std::string m_MarketURL;
    int64_t m_NoticeID = -1;
    bool m_IsExternalProcessing = false;
    GLEnum::BuildingType m_TargetBuildingType{-1};
    int m_TargetTabIndex = 0;
    int m_TargetSubTabIndex = 0;
    int64_t m_TargetHeroHiredID = -1;
    Vec2 m_EffectPosition;
};
