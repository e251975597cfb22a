#include "Project/Data/Hero/HeroNews.h"

#include "Engine/Scene/Application.h"

HeroNews& HeroNews::Inst()
{
    return App().Single<HeroNews>();
}
