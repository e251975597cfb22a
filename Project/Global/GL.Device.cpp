#include "Project/Global/GL.h"
#include "Engine/Device/Display.h"
#include "Engine/Device/Vibration.h"
#include "Engine/Scene/Application.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/GLConst.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"

bool GL::IsTestServer()
{
    return HttpNetMgr().ServerID() >= GLConst::TEST_SERVER_ID;
}

int GL::FrameRate()
{
    return App().Single<Display>().frameRate;
}

void GL::SetFrameRate(int framesPerSecond)
{
    App().Single<Display>().frameRate = framesPerSecond;
}

float GL::ProgressIntevalTime(int64_t totalTime)
{
    const int frameRate = std::max(1, Config().FrameRate());
    return static_cast<float>(std::max(static_cast<double>(totalTime) / 200, 1.0 / frameRate));
}

void GL::Vibrate() const
{
    if (m_VibrateOn)
        App().Single<Vibration>().Vibrate();
}

void GL::ApplicationExit()
{
    App().Quit();
}
