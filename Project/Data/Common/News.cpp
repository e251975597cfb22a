#include "Project/Data/Common/News.h"

#include "Engine/Scene/Application.h"

News& News::Inst()
{
    return App().Single<News>();
}
