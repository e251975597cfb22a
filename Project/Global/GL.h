#pragma once

#include "Engine/Core/Bytes.h"
#include "Engine/Core/Event.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Ptr.h"
#include "Engine/Scene/SceneObject.h"
#include "Project/Global/DisplayText.h"

#include <map>

// Nearly every source includes this header, so it only names what it hands on.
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

// Who wrote a link. Only the server's own links may ask for the player's ID and names.
enum class LinkSource
{
    Server,
    Player
};

// The global object: it starts the managers, holds the interface root, and offers what every screen needs. Each topic
// below has a source of its own.
class GL
{
public:
    using ObjectRef = const Ref<SceneObject>&;
    // Gets true only when the OK button closed the dialog.
    using CallBack = Handler<bool>;
    using CallBackDict = std::map<int, CallBack>;
    using Lines = std::vector<SpriteMessageData>;
    using Loaded = Ref<SceneObject>;
    using AtlasPtr = std::shared_ptr<Atlas>;
    using TexturePtr = std::shared_ptr<Texture>;

    static GL& Inst();
    GL();

    // ---- Start-up, in four stages (GL.cpp)

    void Start();
    void InitLang();
    void InitManagers();
    void InitAfterManagers();
    bool IsInitManager() const { return m_InitManager; }
    // Applies the typeface of titles, and the forms of Han characters, that go with the texts. Called whenever a
    // language's texts have been taken.
    void GetTitleFont();

    // Made on first use, as the managers are.
    Ref<SceneObject> GameUIRootObj();

    // ---- What one screen leaves for the next

    const std::string& MarketURL() const { return m_MarketURL; }
    void SetMarketURL(std::string url) { m_MarketURL = std::move(url); }
    // Of the server's current notice; -1 stands for none.
    int64_t NoticeID() const { return m_NoticeID; }
    void SetNoticeID(int64_t id) { m_NoticeID = id; }
    // While a store purchase runs, the map scenes skip their checks on resuming.
    bool IsExternalProcessing() const { return m_IsExternalProcessing; }
    void SetIsExternalProcessing(bool running) { m_IsExternalProcessing = running; }
    // The building whose popup the town or the shrine opens after its fade-in.
    GLEnum::BuildingType TargetBuildingType() const { return m_TargetBuildingType; }
    void SetTargetBuildingType(GLEnum::BuildingType type) { m_TargetBuildingType = type; }
    int TargetTabIndex() const { return m_TargetTabIndex; }
    void SetTargetTabIndex(int index) { m_TargetTabIndex = index; }
    int TargetSubTabIndex() const { return m_TargetSubTabIndex; }
    void SetTargetSubTabIndex(int index) { m_TargetSubTabIndex = index; }
    // The hero whom the next holding's map shows after its fade-in; -1 stands for none.
    int64_t TargetHeroHiredID() const { return m_TargetHeroHiredID; }
    void SetTargetHeroHiredID(int64_t hiredID) { m_TargetHeroHiredID = hiredID; }
    void ForgetTargets()
    {
        m_TargetBuildingType = GLEnum::BuildingType{-1};
        m_TargetTabIndex = m_TargetSubTabIndex = 0;
        m_TargetHeroHiredID = -1;
    }
    Vec2 EffectPosition() const { return m_EffectPosition; }
    void SetEffectPosition(Vec2 position) { m_EffectPosition = position; }

    // The story last chosen for replay.
    int m_LastVNID = -1;

    // ---- The device (GL.Device.cpp)

    static bool IsTestServer();
    static int FrameRate();
    static void SetFrameRate(int framesPerSecond);
    // Seconds between two redraws of the progress bar of a task.
    static float ProgressIntevalTime(int64_t totalTime);
    bool VibrateOn() const { return m_VibrateOn; }
    void SetVibrateOn(bool on) { m_VibrateOn = on; }
    void Vibrate() const;
    static void ApplicationExit();

    // ---- Links (GL.Links.cpp)

    // A web or store address of the game's own: the player's data that it names are filled in.
    static void GoURL(const std::string& url);
    // A web address, or a link into the game; anything else does nothing.
    void OpenCustomURL(const std::string& url, LinkSource source);
    void GoCustomerPage();
    void GoGuestCustomerPage();
    // A link, or the yes of a shortage dialog, asks for the shop or the attendance book.
    Event<const InAppLink&> OnScreenAsked;

    // ---- The interface camera, and fitting widgets (GL.Camera.cpp)

    Ref<SceneObject> UICameraObj();
    Camera& UICamera();
    float UICameraSize();
    float UICameraRatio();
    Vec2 UICameraScreenSize();
    static float SysResRatio();
    // The screen's ratio, held between 1.5 and 2.1.
    static float UIResRatio();
    static void AdjustUICameraPixelRect(Camera& camera);
    void AdjustCameraPixelRect(Camera& camera);
    // The largest camera size at which a picture of this width still fills the view.
    static float GetMaxCamSize(float width);

    // The size of the same aspect that covers the camera's view, or fits into it.
    static Vec2 StretchToFill(const Camera& camera, Vec2 size);
    static Vec2 StretchToFit(const Camera& camera, Vec2 size);
    // The same for a widget and the interface camera.
    void StretchToFill(Widget& widget, float widthOffset = 0);
    void StretchToFit(Widget& widget);
    // Covers the view of this camera.
    static void StretchToFitRenderCam(const Camera& camera, Widget& widget);
    static void StretchToFullScren(const Camera& camera, Widget& widget, Vec2 offSetPos = {});
    // Resizes a widget, whatever its own scale, and its touch area with it.
    static void StretchUIWidget(Widget& widget, float width, bool isShadowOffset = false);
    static void StretchUIWidget(Widget& widget, float width, std::convertible_to<float> auto height) = delete;
    static void StretchUIWidget(Widget& widget, Vec2 size, bool isShadowOffset = false);
    static void FixedSpriteRatio(Sprite& sprite);
    static void FixedSpriteRatioFitWidth(Picture& picture);
    static bool HasAtlasSprite(const AtlasPtr& atlas, std::string_view spriteName);
    // Moves a map camera to a place in the world, an object, or the middle of several, without leaving the map.
    struct CameraMove
    {
        float duration = 0;
        float delay = 0;
        // None is in-and-out.
        std::optional<Ease> method;
    };
    static void MoveDraggableCamera(Camera& camera, Vec2 targetWorldPosition, const CameraMove& move);
    static void MoveDraggableCamera(Camera& camera, ObjectRef targetObj, const CameraMove& move);
    static void MoveDraggableCamera(Camera& camera, const std::vector<Loaded>& targetObjs, const CameraMove& move);

    // ---- Inputs and lists (GL.Binding.cpp). Buttons are bound through View.

    // The owner's text field tells the handler its text after each edit, or each key. The same handler counts once.
    static void InstallInputMsg(ObjectRef owner, Handler<std::string> handler);
    static void InstallInputKeyMsg(ObjectRef owner, Handler<Key> handler);
    // Removes a row of a vertical list, and moves those below it up.
    static void DestroyListItemObject(ObjectRef listItemObj);

    // ---- Server errors and the loading covers (GL.Errors.cpp)

    // Screens use Reply, which calls these. True for a success. Anything else is presented to the player; the caller's
    // callbacks replace the default action of code 99, or of the codes in the table.
    bool CheckNTCommonCBData(const Ptr<CommonCBData>& cbData);
    bool CheckNTCommonCBData(const Ptr<CommonCBData>& cbData, CallBack failCallBack);
    bool CheckNTCommonCBData(const Ptr<CommonCBData>& cbData, const CallBackDict& callBackDict);
    void ShowNTErrorAlertPopup(const Ptr<CommonCBData>& cbData, CallBack failCallBack);
    // `staying` follows an error that neither restarts nor ends the game, once its alert has closed.
    void ShowNTErrorAlertPopup(const Ptr<CommonCBData>& cbData, const CallBackDict& callBackDict = {},
                               Handler<> staying = {});
    void DefaultSessionTimeoutCallBack();
    void DefaultCTVersionErrorCallBack();
    void DefaultCLVersionErrorCallBack();
    void DefaultBannedUserErrorCallBack();

    // The cover stays while anyone keeps what this gives, and goes with the last.
    [[nodiscard]] std::shared_ptr<void> HoldLoadingPopup(bool isQuiet = false, float quietDelay = 0);
    // For a manager that waits on an outside service, which may never answer: an error alert hides this cover too.
    void ShowLoadingPopup(const DisplayText& message = {});
    // Whether one is held or shown.
    bool IsLoading() const;
    void ShowQLoadingPopup(float delay = 0);
    // Closes both kinds, once nobody holds them.
    void HideLoadingPopup();

    // ---- Dialogs (GL.Dialogs.cpp). An empty caption is the standard one.

    void ShowAlertPopup(AlertType type, DisplayText title, DisplayText message, CallBack callBack, bool isBGClick);
    void ShowAlertPopup(DisplayText title, DisplayText message, CallBack callBack = {}, bool isBGClick = true);
    // A test server shows the code too.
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

    // ---- Toasts, effects and sounds (GL.Effects.cpp)

    // Replaces the one that is shown. A duration of 0 is the toast's own.
    void ShowInstantMessage(DisplayText message, float duration = 0, float delay = 0);
    void ShowInstantMessage(Message message, const std::string& strData);
    // Waits for its turn.
    void ShowNewInstantMessage(const std::string& message);
    void ShowNIAPCommonErrorMessage(int code, const std::string& message);
    void ShowRewardEffect(Vec2 fromPos, GLEnum::QuestRewardType rewardType, int64_t rewardCount, float duration = 0.7f,
                          float scaleValue = 1);
    void ShowDiaConsumeEffect(Vec2 fromPos, int diaCount, float duration = 0.5f);
    void ShowFreeCardConsumeEffect(Vec2 fromPos, int cardCnt);
    void PlayKingdomActionSound(GLEnum::KingdomActionType actionType, GLEnum::UnitSexType sexType);

    // ---- Shared widgets and art (GL.Loaders.cpp). What is missing comes as none.

    // The template, at the parent's origin and at scale 1.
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

    static TexturePtr LoadResMgrHeroGradeGuideTexture(int grade);
    static TexturePtr LoadMessageImageTexture(GLEnum::MessageImageType imageType);
    static TexturePtr LoadStartBGTexture(int chapter);
    static TexturePtr LoadStartIntroBGTexture(const std::string& fileName);
    static TexturePtr LoadStartDecoTexture(int value);
    static TexturePtr LoadStartIntroTexture();
    // By the path with its ending.
    static std::optional<std::string> LoadResourceTextAsset(std::string_view path)
    {
        return LoadResourceBytesAsset(path);
    }
    static std::optional<Bytes> LoadResourceBytesAsset(std::string_view path);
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
    bool m_IsCoverShown = false; // by ShowLoadingPopup, as opposed to held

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
