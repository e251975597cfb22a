#include "Project/Global/Managers/Resource/BundleResManager.h"

#include "Engine/Data/Files.h"
#include "Engine/Draw/Atlas.h"
#include "Engine/Sound/AudioClip.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/DM.h"
#include "Project/Global/Managers/Resource/BundleFiles.h"
#include "Project/Global/Managers/Resource/IResourceManager.h"
#include "Project/Global/Managers/Resource/PackageResManager.h"
#include "Tests/Support/ServerTest.h"

using GLEnum::BundleType;
using testing::ElementsAre;

namespace
{
struct BundleResManagerTest : ServerTest
{
    static IResourceManager& Archives() { return ResourceMgr(); }

    void Describe()
    {
        ChooseServer();
        Archives().InitResourceInfo(Gateway().BundleUrl(), INT32_MAX, m_Table);
    }

    void StartLoad()
    {
        m_Result.reset();
        m_Progress.clear();
        Archives().LoadResource([this](const ResCompResult& result) { m_Result = result; },
                                [this](float progress) { m_Progress.push_back(progress); });
    }

    ResCompResult Load()
    {
        StartLoad();
        EXPECT_TRUE(StepUntil([&] { return m_Result.has_value(); }));
        return m_Result.value_or(ResCompResult());
    }

    std::vector<std::string> TakeFetched()
    {
        std::vector<std::string> names;
        for (const LocalServer::Request& request : Server().Requests("archives"))
            names.push_back(request.path.substr(request.path.rfind('/') + 1));
        Server().ForgetRequests();
        return names;
    }

    JStruct::BundleInfoCodeData m_Table{{{BundleType::GuildMark, 3, 0, 100},
                                         {BundleType(18), 1, 0, 5000},
                                         {BundleType::UserSymbol, 1, 1, 200},
                                         {BundleType::VNMap, 7, 0, 100}}};
    std::optional<ResCompResult> m_Result;
    std::vector<float> m_Progress;
};

std::string AHeroIn(const char* atlas)
{
    return Atlas::Find(atlas)->SpriteNames().back();
}
} // namespace

TEST_F(BundleResManagerTest, TheBuiltInCopiesHoldEveryKindOfAsset)
{
    EXPECT_FALSE(Gl().LoadResMgrTechProfileAtlas());
    EXPECT_THAT(TakeWarnings(),
                ElementsAre("BundleResManager::LoadBundleAtlas(TechProfile/TechProfileAtlas): has not found."));

    OpenArchives();
    EXPECT_EQ(Archives().GetDownloadSize(), 0);
    for (const auto load :
         {&GL::LoadResMgrArmUnitProfileAtlas, &GL::LoadResMgrTechProfileAtlas, &GL::LoadResMgrShopItemProfileAtlas,
          &GL::LoadResMgrQuestNBoardProfileAtlas, &GL::LoadResMgrGuildBuildingProfileAtlas,
          &GL::LoadResMgrEventProfileAtlas, &GL::LoadResMgrHeroSkillIconAtlas, &GL::LoadResMgrGuildMarkAtlas,
          &GL::LoadResMgrItemProfileAtlas, &GL::LoadResMgrUserSymbolAtlas, &GL::LoadResMgrFeedbackProfileAtlas})
        EXPECT_TRUE((Gl().*load)() && (Gl().*load)()->Page(0));
    EXPECT_EQ(GL::GetAtlasNumber(Gl().LoadResMgrHeroProfileAtlas(AHeroIn("HeroProfileAtlas03"))), 3);
    EXPECT_TRUE(Gl().LoadResMgrArmyBaseBGTexture(2));
    EXPECT_TRUE(Gl().LoadResMgrVNCharacterTexture("BanditChief", "BanditChief_Body"));
    EXPECT_FALSE(Gl().LoadResMgrVNBGTexture("Nowhere"));
    EXPECT_FALSE(Gl().LoadResMgrHeroProfileAtlas("Nobody"));
    EXPECT_THAT(TakeWarnings(), ElementsAre("BundleResManager::GetHeroProfileAtlas(Nobody): has not found."));
    EXPECT_THAT(TakeFetched(), testing::IsEmpty());
}

TEST_F(BundleResManagerTest, AnAssetStaysWhileItIsHeldAndEndsWithItsArchive)
{
    OpenArchives();
    const std::shared_ptr<Atlas> held = Gl().LoadResMgrGuildMarkAtlas();
    const std::weak_ptr<Texture> dropped = Gl().LoadResMgrWorldBGTexture();
    Archives().UnloadUnusedAssets();
    EXPECT_EQ(Gl().LoadResMgrGuildMarkAtlas(), held);
    EXPECT_TRUE(dropped.expired());

    Archives().InitResourceInfo("", 0, {});
    EXPECT_THAT(held->SpriteNames(), testing::IsEmpty());
    StartLoad();
    EXPECT_TRUE(m_Result && m_Result->IsSuccess) << "an empty table is loaded at once";
}

TEST_F(BundleResManagerTest, WhatIsHereAlreadyIsOpenedInOneFrame)
{
    Archives().InitResourceInfo("", 0, m_Table);
    StartLoad();
    Step();
    EXPECT_TRUE(m_Result && m_Result->IsSuccess);
}

TEST_F(BundleResManagerTest, OnlyWhatChangedIsFetchedAgain)
{
    App().Device().platform = Platform::Android;
    DM::Inst().ConfigData().LanguageCode.Set(SystemLanguage::English);
    Describe();
    EXPECT_EQ(Archives().GetDownloadSize(), 400);
    EXPECT_TRUE(Load().IsSuccess);
    EXPECT_THAT(TakeFetched(), ElementsAre("GuildMark_Android.zip?ver=3", "UserSymbol_Android_English.zip?ver=1",
                                           "VNMap_Android.zip?ver=7"));
    EXPECT_TRUE(Gl().LoadResMgrVNMapTexture("StoryMap"));

    ++m_Table.BundleDataList[2].BundleVersion;
    Describe();
    EXPECT_EQ(Archives().GetDownloadSize(), 200);
    EXPECT_TRUE(Load().IsSuccess);
    EXPECT_THAT(TakeFetched(), ElementsAre("UserSymbol_Android_English.zip?ver=2"));
    EXPECT_THAT(m_Progress, testing::IsSupersetOf({0.25f, 0.75f, 1.f}));
    EXPECT_TRUE(Gl().LoadResMgrGuildMarkAtlas());
}

TEST_F(BundleResManagerTest, ARepaintOfTheSameSizeIsANewVersion)
{
    const auto versionWith = [root = App().Device().dataFolder](const char* picture)
    {
        EXPECT_TRUE(Files(root).Write("Textures/VNMap/StoryMap.webp", picture));
        return BundleFiles::Describe(BundleType::VNMap, root).version;
    };
    const int first = versionWith("jade");
    EXPECT_NE(versionWith("gold"), first);
    EXPECT_EQ(versionWith("jade"), first);
}

TEST_F(BundleResManagerTest, ProgressMovesWithinAnArchive)
{
    Server().Spoil("UserSymbol", Fault::Trickle(2));
    Describe();
    StartLoad();
    ASSERT_TRUE(StepUntil([&] { return !m_Progress.empty() && m_Progress.back() > 0.4f; }));
    EXPECT_LT(m_Progress.back(), 0.75f);
    Server().Release();
    ASSERT_TRUE(StepUntil([&] { return m_Result.has_value(); }));
    EXPECT_TRUE(std::ranges::is_sorted(m_Progress));
    EXPECT_EQ(m_Progress.back(), 1);
}

TEST_F(BundleResManagerTest, OneFailureSparesTheOthersAndIsForgottenByTheNextLoad)
{
    Server().Spoil("UserSymbol", Fault::Status(404));
    Describe();
    const ResCompResult failed = Load();
    EXPECT_FALSE(failed.IsSuccess);
    EXPECT_THAT(failed.Error, testing::StartsWith("UserSymbol-"));
    EXPECT_FALSE(Gl().LoadResMgrUserSymbolAtlas());
    EXPECT_TRUE(Gl().LoadResMgrVNMapTexture("StoryMap"));
    EXPECT_EQ(DM::Inst().ConfigData().BundleVersion(BundleType::UserSymbol).Get(), -1);

    Describe();
    EXPECT_EQ(Archives().GetDownloadSize(), 200);
    const ResCompResult second = Load();
    EXPECT_TRUE(second.IsSuccess);
    EXPECT_EQ(second.Error, "");
}

TEST_F(BundleResManagerTest, APackagedBuildNeedsNoLoad)
{
    IResourceManager& package = *App().Root().CreateChild("Package")->Add<PackageResManager>();
    EXPECT_EQ(GL::GetAtlasNumber(package.GetHeroProfileAtlas("Atlases/", AHeroIn("HeroProfileAtlas05"))), 5);
    EXPECT_TRUE(package.GetInGameBGTexture("Textures/InGameBG/", "World_BG"));
    EXPECT_TRUE(package.GetAudioClip("AudioClips/", "EFM_Logo"));
    EXPECT_FALSE(package.GetGuildMarkAtlas("Atlases/", "Nothing"));
}
