#include "Project/Global/Managers/Manager.h"

Ref<SceneObject> ManagerScripts()
{
    struct Holder
    {
        Ref<SceneObject> object = App().Root().CreateChild("GlobalScripts")->CreateChild("ManagerScripts");
    };
    return App().Single<Holder>().object;
}
