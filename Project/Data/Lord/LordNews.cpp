#include "Project/Data/Lord/LordNews.h"

#include "Engine/Scene/Application.h"

LordNews& LordNews::Inst()
{
    return App().Single<LordNews>();
}
