#include "Project/Global/GL.h"

#include "Engine/Scene/Application.h"

GL& GL::Inst()
{
    return App().Single<GL>();
}

GL::GL() : m_MgrScriptsObj(App().Root().CreateChild("GlobalScripts")->CreateChild("ManagerScripts")) {}
