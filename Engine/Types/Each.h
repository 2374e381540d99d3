#pragma once

// ENGINE_EACH(macro, a, b, c) is macro(a) macro(b) macro(c), for up to 350 arguments. The first sixteen take a step
// each; for more, the whole text is read again and again until nothing is left, which costs the compiler far more.
#define ENGINE_EACH(macro, ...) __VA_OPT__(ENGINE_1(macro, __VA_ARGS__))
#define ENGINE_1(macro, first, ...) macro(first) __VA_OPT__(ENGINE_2(macro, __VA_ARGS__))
#define ENGINE_2(macro, first, ...) macro(first) __VA_OPT__(ENGINE_3(macro, __VA_ARGS__))
#define ENGINE_3(macro, first, ...) macro(first) __VA_OPT__(ENGINE_4(macro, __VA_ARGS__))
#define ENGINE_4(macro, first, ...) macro(first) __VA_OPT__(ENGINE_5(macro, __VA_ARGS__))
#define ENGINE_5(macro, first, ...) macro(first) __VA_OPT__(ENGINE_6(macro, __VA_ARGS__))
#define ENGINE_6(macro, first, ...) macro(first) __VA_OPT__(ENGINE_7(macro, __VA_ARGS__))
#define ENGINE_7(macro, first, ...) macro(first) __VA_OPT__(ENGINE_8(macro, __VA_ARGS__))
#define ENGINE_8(macro, first, ...) macro(first) __VA_OPT__(ENGINE_9(macro, __VA_ARGS__))
#define ENGINE_9(macro, first, ...) macro(first) __VA_OPT__(ENGINE_10(macro, __VA_ARGS__))
#define ENGINE_10(macro, first, ...) macro(first) __VA_OPT__(ENGINE_11(macro, __VA_ARGS__))
#define ENGINE_11(macro, first, ...) macro(first) __VA_OPT__(ENGINE_12(macro, __VA_ARGS__))
#define ENGINE_12(macro, first, ...) macro(first) __VA_OPT__(ENGINE_13(macro, __VA_ARGS__))
#define ENGINE_13(macro, first, ...) macro(first) __VA_OPT__(ENGINE_14(macro, __VA_ARGS__))
#define ENGINE_14(macro, first, ...) macro(first) __VA_OPT__(ENGINE_15(macro, __VA_ARGS__))
#define ENGINE_15(macro, first, ...) macro(first) __VA_OPT__(ENGINE_16(macro, __VA_ARGS__))
#define ENGINE_16(macro, first, ...) macro(first) __VA_OPT__(ENGINE_MORE(macro, __VA_ARGS__))

#define ENGINE_MORE(macro, ...) ENGINE_E1(ENGINE_STEP(macro, __VA_ARGS__))
#define ENGINE_STEP(macro, first, ...) macro(first) __VA_OPT__(ENGINE_AGAIN ENGINE_PARENTHESES(macro, __VA_ARGS__))
#define ENGINE_AGAIN() ENGINE_STEP
#define ENGINE_PARENTHESES ()
#define ENGINE_E1(...) ENGINE_E2(ENGINE_E2(ENGINE_E2(ENGINE_E2(__VA_ARGS__))))
#define ENGINE_E2(...) ENGINE_E3(ENGINE_E3(ENGINE_E3(ENGINE_E3(__VA_ARGS__))))
#define ENGINE_E3(...) ENGINE_E4(ENGINE_E4(ENGINE_E4(ENGINE_E4(__VA_ARGS__))))
#define ENGINE_E4(...) ENGINE_E5(ENGINE_E5(ENGINE_E5(ENGINE_E5(__VA_ARGS__))))
#define ENGINE_E5(...) __VA_ARGS__
