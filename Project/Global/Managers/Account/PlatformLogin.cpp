#include "Project/Global/Managers/Account/PlatformLogin.h"

#include "Engine/Draw/Marks.h"
#include "Engine/Scene/Routine.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"
#include "Project/Global/Managers/Social/FacebookConst.h"

#include <set>

struct PlatformLogin::Kind
{
    GLEnum::LoginType loginType;
    SignInProvider provider;
    int autoLoginSteps;
    const char* firstStep = "Authenticate";
    // The platform keeps the player signed in until the game signs them out.
    bool keepsSession = false;
    // The token is an authorisation code, which works for only one game login.
    bool usesAuthCode = false;
    bool retriesOnce = false;
    bool hasLocalUser = false;
    bool tellsEmail = false;
};

namespace
{
// clang-format off
constexpr PlatformLogin::Kind KINDS[] = {
    {.loginType = GLEnum::LoginType::GooglePlayID, .provider = SignInProvider::GooglePlay, .autoLoginSteps = 4,
     .keepsSession = true, .usesAuthCode = true, .hasLocalUser = true},
    {.loginType = GLEnum::LoginType::FacebookID, .provider = SignInProvider::Facebook, .autoLoginSteps = 3,
     .firstStep = "Login", .keepsSession = true, .tellsEmail = true},
    {.loginType = GLEnum::LoginType::GameCenterID, .provider = SignInProvider::GameCenter, .autoLoginSteps = 3,
     .retriesOnce = true, .hasLocalUser = true},
    {.loginType = GLEnum::LoginType::AppleID, .provider = SignInProvider::Apple, .autoLoginSteps = 4},
};
// clang-format on

// The user ID that Game Center gives for an unknown player.
constexpr std::string_view NOBODY = "0";

// The platforms whose sign-in service has been started. Each service is started only once in a run, even if several
// providers are created for it.
struct StartedPlatforms : std::set<SignInProvider>
{
};

SignIn& Service()
{
    return App().Single<SignIn>();
}

std::string ErrorText(const std::string& error)
{
    return error == SERVICE_UNAVAILABLE ? DisplayText(Message::LoginUnavailable) : DisplayText(LiteralLines(error));
}

template <class Answer>
Routine GiveUp(Handler<const Answer&> answer)
{
    co_await RealSeconds(PlatformLogin::PATIENCE);
    answer({});
}

// Passes on a single answer: the platform's, or an empty one if the platform takes longer than PATIENCE.
template <class Answer>
Handler<const Answer&> Bounded(Handler<const Answer&> done)
{
    const Handler<const Answer&> once = [waiting = std::make_shared<decltype(done)>(done)](const Answer& answer)
    { std::exchange(*waiting, {})(answer); };
    StartRoutine(nullptr, GiveUp(once));
    return once;
}
} // namespace

std::shared_ptr<PlatformLogin> PlatformLogin::Make(GLEnum::LoginType loginType)
{
    const auto kind = std::ranges::find(KINDS, loginType, &Kind::loginType);
    return kind == std::end(KINDS) ? nullptr : std::make_shared<PlatformLogin>(*kind);
}

PlatformLogin::PlatformLogin(const Kind& kind) : LoginBase(kind.loginType), m_Kind(kind), m_MayRetry(kind.retriesOnce)
{
}

bool PlatformLogin::IsLogined() const
{
    return LoginBase::IsLogined() && (!m_Kind.keepsSession || Service().IsSignedIn(m_Kind.provider));
}

// ---- Signing in

void PlatformLogin::Login(Handler<bool> callback)
{
    m_LoginCallBack = std::move(callback);
    if (IsLogined())
        m_Kind.usesAuthCode ? GetAnotherServerAuthCode() : LoginComplete(true);
    else if (App().Single<StartedPlatforms>().contains(m_Kind.provider))
        LoginProcess();
    else
        Service().Start(m_Kind.provider, HANDLER(InitComplete));
}

void PlatformLogin::InitComplete(bool isStarted, const std::string& error)
{
    if (!isStarted)
        return Fail(ErrorText(error));
    App().Single<StartedPlatforms>().insert(m_Kind.provider);
    LoginProcess();
}

void PlatformLogin::LoginProcess()
{
    SetProgress(1, m_Kind.firstStep);
    Service().Authenticate(m_Kind.provider, HANDLER(LoginCallBack));
}

void PlatformLogin::LoginCallBack(const SignInResult& result)
{
    if (std::exchange(m_MayRetry, false) && !result.success)
        return LoginProcess();
    if (!result.success)
        return Fail(ErrorText(result.error));

    m_Identity = result;
    if (result.userID.empty() || result.userID == NOBODY)
    {
        Logout();
        return Fail(DisplayText(Message::LoginTokenError));
    }
    if (m_Kind.usesAuthCode)
        SetProgress(2, "Get authcode");
    if (m_Kind.usesAuthCode && result.token.empty())
        return GetAnotherServerAuthCode();
    LoginComplete(true);
}

void PlatformLogin::GetAnotherServerAuthCode()
{
    SetProgress(2, "Retry get authcode");
    Service().Authenticate(m_Kind.provider, Bounded<SignInResult>(HANDLER(AuthCodeCallBack)));
}

void PlatformLogin::AuthCodeCallBack(const SignInResult& result)
{
    if (!result.success || result.token.empty())
        return Fail(DisplayText(Message::LoginTokenError));
    m_Identity = result;
    LoginComplete(true);
}

void PlatformLogin::LoginComplete(bool isLogin)
{
    std::exchange(m_LoginCallBack, {})(isLogin);
}

// An empty message means that the player has cancelled. Then there is no alert.
void PlatformLogin::Fail(const std::string& message)
{
    m_Identity = {};
    if (message.empty())
        return LoginComplete(false);
    GL::Inst().HideLoadingPopup();
    GL::Inst().ShowAlertPopup(Message::LoginErrorTitle, message, {this, [this](bool) { LoginComplete(false); }});
}

void PlatformLogin::SetProgress(int step, const std::string& message) const
{
    ProgressBar.CallIfAlive(step, m_Kind.autoLoginSteps, message);
}

// ---- The signed-in user

const SignInResult* PlatformLogin::LocalUser() const
{
    return m_Kind.hasLocalUser && IsLogined() ? &m_Identity : nullptr;
}

std::string PlatformLogin::Logout()
{
    if (m_Kind.keepsSession && Service().IsSignedIn(m_Kind.provider))
        if (std::string error = Service().SignOut(m_Kind.provider); !error.empty())
            return error;
    m_Email.clear();
    return LoginBase::Logout();
}

bool PlatformLogin::IsPermission(std::string_view permission) const
{
    return std::ranges::find(m_Identity.permissions, permission) != m_Identity.permissions.end();
}

void PlatformLogin::GetEmailAddress(Handler<std::string> callback)
{
    if (!m_Kind.tellsEmail || !IsLogined() || !IsPermission(NameOf(FacebookConst::AccessPermission::email)))
        return callback("");
    if (!m_Email.empty())
        return callback(m_Email);

    const auto take = [this, callback](const std::string& email)
    {
        m_Email = IsLogined() && StringUtil::ContainsMailAddress(email) ? email : "";
        callback(m_Email);
    };
    Service().AskEmail(m_Kind.provider, Bounded<std::string>({this, take}));
}
