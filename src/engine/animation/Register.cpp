#include "animation/Animator.h"

void RegisterAnimation() { Content::Register<Animation, Animator>(); }
