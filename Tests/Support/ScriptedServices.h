// Test doubles of the outside services. Each records its calls. Where a double has a queue for answers, the test fills
// it: each call gets the next answer in a later frame, or none if the queue is empty.
//
//     auto& signIn = InstallService<ScriptedSignIn>();
//     signIn.results.push_back({.success = true, .userID = "liu", .token = "secret"});
//     ...
//     EXPECT_THAT(signIn.calls, ElementsAre("Start Facebook", "Authenticate Facebook"));
#pragma once

#include "Engine/Core/Format.h"
#include "Engine/Core/Text.h"
#include "Engine/Device/Adverts.h"
#include "Engine/Device/Analytics.h"
#include "Engine/Device/GamesService.h"
#include "Engine/Device/Links.h"
#include "Engine/Device/Notifications.h"
#include "Engine/Device/Permissions.h"
#include "Engine/Device/Sharing.h"
#include "Engine/Device/SignIn.h"
#include "Engine/Device/Vibration.h"

#include <deque>
#include <map>
#include <set>

template <class Service>
struct Scripted : Service
{
    using Interface = Service;

    // The name and arguments of each call, separated by spaces.
    std::vector<std::string> calls;

protected:
    template <class... Arguments>
    void Record(std::string call, const Arguments&... arguments)
    {
        ((call += Format(" {0}", arguments)), ...);
        calls.push_back(std::move(call));
    }

    template <class Answer, class Call>
    static void AnswerNext(std::deque<Answer>& answers, Call call)
    {
        if (answers.empty())
            return;
        App().Post([call, answer = answers.front()] { call(answer); });
        answers.pop_front();
    }
};

template <class Double>
Double& InstallService()
{
    const auto service = std::make_shared<Double>();
    App().Provide<typename Double::Interface>(service);
    return *service;
}

struct ScriptedSignIn : Scripted<SignIn>
{
    std::deque<SignInResult> results;
    std::deque<std::string> emails;
    std::set<SignInProvider> signedIn;
    std::string signOutError;

    void Start(SignInProvider provider, Handler<bool, const std::string&> done) override
    {
        Record("Start", provider);
        AnswerLater(done, true, std::string());
    }

    void Authenticate(SignInProvider provider, Handler<const SignInResult&> done) override
    {
        Record("Authenticate", provider);
        AnswerNext(results,
                   [this, provider, done](const SignInResult& result)
                   {
                       if (result.success)
                           signedIn.insert(provider);
                       done(result);
                   });
    }

    bool IsSignedIn(SignInProvider provider) const override { return signedIn.contains(provider); }

    std::string SignOut(SignInProvider provider) override
    {
        Record("SignOut", provider);
        if (signOutError.empty())
            signedIn.erase(provider);
        return signOutError;
    }

    void AskEmail(SignInProvider provider, Handler<const std::string&> done) override
    {
        Record("AskEmail", provider);
        AnswerNext(emails, done);
    }
};

struct ScriptedGamesService : Scripted<GamesService>
{
    // The answers to `ReportProgress`, `SetStepsAtLeast` and `AddSteps`.
    std::deque<bool> accepted;
    // The answers to `LoadAchievements` and `LoadFriends`.
    std::vector<Achievement> achievements;
    std::vector<std::string> friends;
    bool signedIn = true;
    std::deque<Capture> canCapture;
    std::deque<Capture> captureIsFree;

    bool IsSignedIn() const override { return signedIn; }
    void Show(View view) override { Record("Show", view == View::Achievements ? "Achievements" : "Leaderboards"); }
    void LoadFriends(Handler<const std::vector<std::string>&> done) override { AnswerLater(done, friends); }
    void ReportScore(const std::string& id, int64_t score) override { Record("ReportScore", id, score); }

    void LoadAchievements(Handler<const std::vector<Achievement>&> done) override
    {
        Record("LoadAchievements");
        AnswerLater(done, achievements);
    }

    void ReportProgress(const std::string& id, double percent, Handler<bool> done) override
    {
        Record("ReportProgress", id, percent);
        AnswerNext(accepted, done);
    }

    void SetStepsAtLeast(const std::string& id, int steps, Handler<bool> done) override
    {
        Record("SetStepsAtLeast", id, steps);
        AnswerNext(accepted, done);
    }

    void AddSteps(const std::string& id, int steps, Handler<bool> done) override
    {
        Record("AddSteps", id, steps);
        AnswerNext(accepted, done);
    }

    void AskCanCapture(Handler<Capture> done) override { AnswerNext(canCapture, done); }
    bool IsCaptureSupported() const override { return true; }
    void AskCaptureIsFree(Handler<Capture> done) override { AnswerNext(captureIsFree, done); }
    void ShowCaptureOverlay() override { Record("ShowCaptureOverlay"); }
};

struct ScriptedSharing : Scripted<Sharing>
{
    std::deque<bool> starts;
    std::deque<Outcome> outcomes;
    bool started = false;

    bool IsSupported() const override { return true; }
    bool IsStarted() const override { return started; }
    void LogActivation() override { Record("LogActivation"); }

    void Start(Handler<> done) override
    {
        Record("Start");
        AnswerNext(starts,
                   [this, done](bool success)
                   {
                       started = success;
                       done();
                   });
    }

    void Share(const Link& link, Handler<const Outcome&> done) override
    {
        Record("Share", link.url, link.title, link.description, link.imageUrl);
        AnswerNext(outcomes, done);
    }
};

struct ScriptedAdverts : Scripted<Adverts>
{
    // A result for each video: whether the player earned the reward. A video counts as loaded while a result is queued.
    std::deque<bool> rewards;

    bool IsSupported() const override { return true; }
    void Start(const Account& account) override { Record("Start", account.appID, account.maxContentRating); }
    void ShowBanner(bool shown) override { Record(shown ? "ShowBanner" : "HideBanner"); }
    void ShowInterstitial() override { Record("ShowInterstitial"); }
    void LoadVideo() override { Record("LoadVideo"); }
    bool IsVideoLoaded() const override { return !rewards.empty(); }

    void ShowVideo(float volume, Handler<bool> done) override
    {
        Record("ShowVideo", volume);
        AnswerNext(rewards, done);
    }
};

struct ScriptedNotifications : Scripted<Notifications>
{
    // The notifications that the device would show, by ID.
    std::map<int, Message> scheduled;
    bool isAppActive = false;

    bool IsSupported() const override { return true; }
    void SetAppActive(bool active) override { isAppActive = active; }

    void Schedule(const Message& message) override
    {
        Record("Schedule", message.id);
        scheduled[message.id] = message;
    }

    void Cancel(int id) override
    {
        Record("Cancel", id);
        scheduled.erase(id);
    }

    void CancelAll() override
    {
        Record("CancelAll");
        scheduled.clear();
    }
};

struct ScriptedPermissions : Scripted<Permissions>
{
    Names denied;
    std::deque<Names> refusals;

    Names Denied(const Names& rights) const override
    {
        Names missing = rights;
        std::erase_if(missing, [this](const std::string& right) { return std::ranges::count(denied, right) == 0; });
        return missing;
    }

    void Request(const Names& rights, Handler<const Names&> done) override
    {
        Record("Request", Text::Join(rights, ","));
        AnswerNext(refusals, done);
    }
};

// Records lines such as "event login type=Guest", "screen AlertPopup" and "user 17".
struct ScriptedAnalytics : Scripted<Analytics>
{
    void Write(const std::string& line) override { Record(line); }
};

struct ScriptedLinks : Scripted<Links>
{
    bool Launch(const std::string& url) override
    {
        Record(url);
        return true;
    }
};

struct ScriptedVibration : Scripted<Vibration>
{
    void Vibrate() override { Record("Vibrate"); }
};
