#include "animation/Animator.h"

void RegisterAnimation() {
    Content::Register<Animation>();
    Content::Register<Animator>();
}
