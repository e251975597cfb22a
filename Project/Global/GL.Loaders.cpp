#include "Project/Global/GL.h"
#include "Engine/Core/Format.h"
#include "Engine/Core/Text.h"
#include "Engine/Data/Resources.h"
#include "Engine/Draw/Atlas.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/GLEnum/Community.h"
#include "Project/Global/Managers/Resource/IResourceManager.h"

namespace
{
const char* MessageImageName(GLEnum::MessageImageType type)
{
    using enum GLEnum::MessageImageType;
    static const std::map<GLEnum::MessageImageType, const char*> NAMES = {
        {BattleDraw, "NewDraw"},
        {BattleWin, "NewWin"},
        {BattleLose, "NewLose"},
        {BattleGreatWin, "GreatWin"},
        {BattleTacticalWin, "TacticalWin"},
        {BattleTacticalLose, "TacticalLose"},
        {BattleDisgracefulLose, "DisgracefulLose"},
        {ShrineExploreResult, "ShrineExplore"},
        {TerritoryReport, "Report"},
        {DailyReward, "Report"},
    };
    if (NAMES.contains(type))
        return NAMES.at(type);
    const bool isMixed =
        type == ExplorerFail || type == ArmLost || (type >= SettlementFail && type <= ScoutingSuccessGreat);
    return isMixed ? "Draw" : "Win";
}
} // namespace

// ---- Functions that load widgets for many screens

GL::Loaded GL::LoadCommonSceneObject(ObjectRef parent, std::string_view path)
{
    const Loaded object = parent->Load(path);
    if (object)
    {
        object->SetPosition({});
        object->SetScale(1);
    }
    return object;
}

GL::Loaded GL::LoadCommon(ObjectRef parent, std::string_view widget)
{
    return LoadCommonSceneObject(parent, Format("Prefabs/Popup/Common/Common{0}", widget));
}

GL::Loaded GL::LoadCommonCorpsProfileUI(ObjectRef in, bool isShrine)
{
    return LoadCommon(in, isShrine ? "CorpsInShrineProfileUI" : "CorpsProfileUI");
}

GL::Loaded GL::LoadShopItemUI(ObjectRef in)
{
    return LoadCommonSceneObject(in, "Prefabs/Popup/ItemUI/ShopItemUI");
}

// ---- Pictures from the asset archives

GL::AtlasPtr GL::LoadResMgrHeroProfileAtlas(const std::string& spriteName)
{
    return ResourceMgr().GetHeroProfileAtlas(ATLAS_FOLDER, spriteName);
}

GL::AtlasPtr GL::LoadResMgrArmUnitProfileAtlas()
{
    return ResourceMgr().GetArmUnitProfileAtlas(ATLAS_FOLDER, "ArmUnitProfileAtlas");
}

GL::AtlasPtr GL::LoadResMgrTechProfileAtlas()
{
    return ResourceMgr().GetTechProfileAtlas(ATLAS_FOLDER, "TechProfileAtlas");
}

GL::AtlasPtr GL::LoadResMgrShopItemProfileAtlas()
{
    return ResourceMgr().GetShopItemProfileAtlas(ATLAS_FOLDER, "ShopItemProfileAtlas");
}

GL::AtlasPtr GL::LoadResMgrQuestNBoardProfileAtlas()
{
    return ResourceMgr().GetQuestNBoardProfileAtlas(ATLAS_FOLDER, "QuestProfileAtlas");
}

GL::AtlasPtr GL::LoadResMgrGuildBuildingProfileAtlas()
{
    return ResourceMgr().GetGuildBuildingProfileAtlas(ATLAS_FOLDER, "GuildBuildingProfileAtlas");
}

GL::AtlasPtr GL::LoadResMgrEventProfileAtlas()
{
    return ResourceMgr().GetEventProfileAtlas(ATLAS_FOLDER, "EventProfileAtlas");
}

GL::AtlasPtr GL::LoadResMgrHeroSkillIconAtlas()
{
    return ResourceMgr().GetHeroSkillIconAtlas(ATLAS_FOLDER, "HeroSkillIconAtlas");
}

GL::AtlasPtr GL::LoadResMgrGuildMarkAtlas()
{
    return ResourceMgr().GetGuildMarkAtlas(ATLAS_FOLDER, "GuildMarkAtlas");
}

GL::AtlasPtr GL::LoadResMgrItemProfileAtlas()
{
    return ResourceMgr().GetItemProfileAtlas(ATLAS_FOLDER, "ItemProfileAtlas");
}

GL::AtlasPtr GL::LoadResMgrUserSymbolAtlas()
{
    return ResourceMgr().GetUserSymbolAtlas(ATLAS_FOLDER, "UserSymbolAtlas");
}

GL::AtlasPtr GL::LoadResMgrFeedbackProfileAtlas()
{
    return ResourceMgr().GetFeedbackProfileAtlas(ATLAS_FOLDER, "FeedbackProfileAtlas");
}

GL::TexturePtr GL::LoadResMgrVNBGTexture(const std::string& name)
{
    return ResourceMgr().GetVNBGTexture("Textures/VNBG/", name);
}

GL::TexturePtr GL::LoadResMgrVNEffectTexture(const std::string& name)
{
    return ResourceMgr().GetVNEffectTexture("Textures/VNEffect/", name);
}

GL::TexturePtr GL::LoadResMgrVNMapTexture(const std::string& name)
{
    return ResourceMgr().GetVNMapTexture("Textures/VNMap/", name);
}

GL::TexturePtr GL::LoadResMgrInGameBGTexture(const std::string& name)
{
    return ResourceMgr().GetInGameBGTexture("Textures/InGameBG/", name);
}

// All characters' pictures lie in one folder, so the folder's name isn't needed.
GL::TexturePtr GL::LoadResMgrVNCharacterTexture(const std::string& /*folderName*/, const std::string& name)
{
    return ResourceMgr().GetVNCharacterTexture("Textures/VNCharacter/", name);
}

GL::TexturePtr GL::LoadResMgrVNCharacterEffectTexture(const std::string& name)
{
    return LoadResMgrVNCharacterTexture("Effect", name);
}

GL::TexturePtr GL::LoadResMgrArmyBaseBGTexture(int worldID)
{
    return LoadResMgrInGameBGTexture(Format("ArmyBase_BG_{0}", worldID));
}

int GL::GetAtlasNumber(const AtlasPtr& atlas)
{
    const std::string name = atlas ? atlas->Name() : "";
    return name.size() > 2 ? Text::ParseInt(name.substr(name.size() - 2)).value_or(0) : 0;
}

// ---- Pictures and files built into the game

GL::TexturePtr GL::LoadResMgrHeroGradeGuideTexture(int grade)
{
    if (grade < 1 || grade > 7)
        return nullptr;
    return Texture::Find(Format("Textures/HeroGradeGuide/{0}", grade == 2 || grade == 4 ? grade - 1 : grade));
}

GL::TexturePtr GL::LoadMessageImageTexture(GLEnum::MessageImageType imageType)
{
    if (!IsMember(imageType) || imageType == GLEnum::MessageImageType::None)
        return nullptr;
    return Texture::Find(Format("Textures/Popup/Message{0}BG", MessageImageName(imageType)));
}

GL::TexturePtr GL::LoadStartBGTexture(int chapter)
{
    const TexturePtr own =
        chapter >= 1 && chapter <= 3 ? LoadStartIntroBGTexture(Format("Intro_BG{0:00}", chapter)) : nullptr;
    return own ? own : LoadStartIntroBGTexture("Intro_BG00");
}

GL::TexturePtr GL::LoadStartIntroBGTexture(const std::string& fileName)
{
    return Texture::Find("Textures/StartIntro/" + fileName);
}

GL::TexturePtr GL::LoadStartDecoTexture(int value)
{
    return LoadStartIntroBGTexture(Format("Intro_Deco{0:00}", value));
}

GL::TexturePtr GL::LoadStartIntroTexture()
{
    const TexturePtr own = LoadStartIntroBGTexture("Intro_Logo_" + NameOf(Config().LanguageCode()));
    return own ? own : LoadStartIntroBGTexture("Intro_Logo");
}

std::optional<Bytes> GL::LoadResourceBytesAsset(std::string_view path)
{
    return Resources::Read(path);
}
