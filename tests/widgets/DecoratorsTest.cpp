/*
 * Tries out small components that adorn or steer other widgets. A test usually makes the component
 * on a hidden object, fills in the fields that point to its partners, and then calls start, which
 * shows the object and lets a frame pass. After that it changes a partner, by a click or a setter,
 * and reads the result from the widgets instead of from the component. Where a component notices
 * changes only while frames run, another frame has to pass before the check.
 */
#include "engine/draw/Display.h"
#include "engine/motion/Animator.h"
#include "engine/ui/ScrollPanel.h"
#include "engine/view/Camera.h"
#include "tests/engine/ui/UiTest.h"
#include "widgets/ControlDecorators.h"
#include "widgets/Followers.h"
#include "widgets/MenuWidgets.h"
#include "widgets/UIEnableByWeaponMode.h"

using namespace game;

namespace {

class DecoratorsTest : public UiTest {
protected:
    // On an object that is hidden, so that it is filled before it is created.
    template <class T> Ref<T> unborn(const char* name) {
        auto o = box(name, {}, {200, 100});
        o->setActive(false);
        o->add<Image>();
        return o->add<T>();
    }
    void start(const Ref<Component>& component) {
        // The fields have to be filled by now: from here on the component may use them.
        component->object()->setActive(true);
        frame();
    }
    Ref<Label> label(const char* name, const Ref<SceneObject>& parent = nullptr) {
        // By default 300 away from the middle, clear of the 200 by 100 box that unborn makes
        // there.
        return box(name, {0, 300}, {100, 40}, parent)->add<Label>();
    }
};

TEST_F(DecoratorsTest, MenusRunAtTheirOwnPaceAndAPromotionStandsStillAtItsEnd) {
    // Starting from 0 shows that the menus themselves set the pace to 1; otherwise that check
    // would pass without them.
    World::get().setTimeScale(0);
    auto menus = unborn<C_ResourceManager>("menus");
    start(menus);
    menus->OnComponentCreate();
    EXPECT_EQ(World::get().timeScale(), 1);
    EXPECT_EQ(display().framesASecond(), 30);
    menus->OnComponentDestroy();
    EXPECT_EQ(display().framesASecond(), 60) << "battles";

    auto promotion = unborn<LevelUpAnimationEvent>("promotion");
    promotion->myAnimator = promotion->object()->add<Animator>();
    start(promotion);
    promotion->AnimationAudioEvent();
    // The animator is disabled, not removed, so the object keeps the pose it has reached.
    EXPECT_FALSE(promotion->myAnimator->isEnabled());
}

TEST_F(DecoratorsTest, ASliderFromZeroShowsPercentAndAnyOtherItsValue) {
    // 151 of 200 is 75.5 percent and shown as "75", so the fraction is cut off, not rounded. The
    // range from 1 to 10 does not start at zero, so 2.5 is shown as it is.
    struct {
        float least, most, value;
        const char* text;
    } cases[]{{0, 200, 151, "75"}, {1, 10, 2.5f, "2.5"}};
    for (auto& c : cases) {
        auto helper = unborn<YSliderHelper>("slider");
        helper->mySlider = helper->object()->add<Slider>();
        helper->mySlider->setBounds(c.least, c.most);
        helper->myValueTxt = label("value");
        start(helper);
        // Set after the start, so that the text has to follow a change and not just the value at
        // creation.
        helper->mySlider->setValue(c.value);
        EXPECT_EQ(helper->myValueTxt->text(), c.text);
    }
}

TEST_F(DecoratorsTest, AButtonFlipsTheSwitchAndItsSignsFollow) {
    auto helper = unborn<YSwitchHelper>("switch");
    helper->object()->add<Toggle>();
    // Far enough to the side that the click cannot land on the switch itself.
    helper->nextBtn = widget<Button>("next", {400, 0}, {100, 100});
    helper->offGraphic = label("off");
    helper->tick = box("tick", {}, {1, 1});
    start(helper);
    // The two signs are switched in different ways: the graphic is disabled as a component, while
    // the tick is hidden as a whole object.
    EXPECT_TRUE(helper->offGraphic->isEnabled() && !helper->tick->isActive());
    click(Ref(helper->nextBtn->object()));
    EXPECT_TRUE(!helper->offGraphic->isEnabled() && helper->tick->isActive());
}

TEST_F(DecoratorsTest, EachKindOfWeaponHasItsOwnWidgetsAndTheirObjectsStay) {
    auto helper = unborn<UIEnableByWeaponMode>("modes");
    auto ofTurrets = label("turrets"), ofRifles = label("rifles");
    helper->behaviour1s = List<Ref<Component>>{ofTurrets};
    helper->behaviour2s = List<Ref<Component>>{ofRifles};
    // True enables the first list and disables the second, false the other way round. Only the
    // components change, so whatever else sits on their objects keeps running.
    for (bool isOfTurret : {true, false}) {
        helper->SetEnable(isOfTurret);
        EXPECT_EQ(ofTurrets->isEnabled(), isOfTurret);
        EXPECT_EQ(ofRifles->isEnabled(), !isOfTurret);
        EXPECT_TRUE(ofTurrets->object()->isActive() && ofRifles->object()->isActive());
    }
}

TEST_F(DecoratorsTest, OnlyASaveButtonThatCanBeUsedLightsUp) {
    auto save = unborn<SaveButtonScript>("save");
    save->buttonSave = save->object()->add<Button>();
    save->imgSave = box("light", {}, {1, 1});
    start(save);
    for (bool canBeUsed : {true, false}) {
        save->buttonSave->setInteractable(canBeUsed);
        // Press and release are separate, as the light is on only while the button is held.
        press(middleOf(Ref(save->object())));
        EXPECT_EQ(save->imgSave->isActive(), canBeUsed);
        release(middleOf(Ref(save->object())));
        EXPECT_FALSE(save->imgSave->isActive());
    }
}

TEST_F(DecoratorsTest, FlattenedTextsFindBackAlsoAfterASecondFlatten) {
    auto flatten = unborn<TextFlatten>("flatten");
    auto home = box("home", {}, {1, 1});
    auto a = box("a", {}, {1, 1}, home), between = box("between", {}, {1, 1}, home),
         b = box("b", {}, {1, 1}, home);
    flatten->targetTransform = box("top", {50, 0}, {1, 1});
    flatten->texts = {a, b};
    // Nothing has been flattened yet, so this must leave the order under home alone; the last
    // check would show it otherwise.
    flatten->Restore();
    flatten->Flatten();
    // The texts already lie under the target now. If this call noted their present parent as their
    // home, Restore could not bring them back.
    flatten->Flatten();
    EXPECT_EQ(flatten->targetTransform->childCount(), 2);
    flatten->Restore();
    // The places count as well as the parent: a returns to 0 and b to 2, around the one that never
    // left.
    EXPECT_TRUE(home->child(0) == a && home->child(1) == between && home->child(2) == b);
}

TEST_F(DecoratorsTest, AnIndicatorFollowsItsPointSidewaysUnlessThatIsBehindTheCamera) {
    auto camera = w.create("eye")->add<Camera>();
    auto point = w.create("point");
    // To the right of the camera's axis and 10 in front of it.
    point->setPosition({1, 1, 10});
    auto indicator = unborn<TargetIndicator>("indicator");
    auto& place = *Rectangle::of(*indicator->object());
    indicator->SetPos(200);
    indicator->SetTargetIndicatorData(point, Ref(Rectangle::of(*screen)), camera);
    // A copy, to compare with after the point has moved. The height is the 200 given to SetPos,
    // although the point itself lies at height 1; only the sideways part comes from the camera.
    const Vec2 seen = place.anchoredPosition();
    EXPECT_GT(seen.x, 50);
    EXPECT_EQ(seen.y, 200);
    // Behind the camera a plain projection would change sides, as 1 / 10 becomes 1 / -10. The
    // indicator has to stay where it was instead.
    point->setPosition({1, 1, -10});
    frame();
    EXPECT_EQ(place.anchoredPosition(), seen);
}

TEST_F(DecoratorsTest, AnItemIsBroughtToTheMiddleOfItsWindow) {
    auto centring = unborn<ScrollRectEnsureVisible>("window");
    auto content = box("Content", {}, {2000, 2000}, Ref(centring->object()));
    centring->object()->add<ScrollPanel>()->setContent(Ref(Rectangle::of(*content)));
    auto item = box("item", {300, -200}, {10, 10}, content);
    centring->_Snap = true;
    start(centring);
    // No frame passes between this call and the check, so with _Snap the item has to be in place
    // at once.
    centring->CenterOnItem(*item);
    EXPECT_LT(distance(middleOf(item), middleOf(Ref(centring->object()))), 0.1f);
    // The content is also enlarged, so the item's offset of 300, -200 counts as 450, -300 when it
    // is centred.
    EXPECT_FLOAT_EQ(content->localScale().x, 1.5f);
}

TEST_F(DecoratorsTest, ASecondLayerGetsAPictureThatComesLate) {
    auto copier = unborn<SetMainTexOnShopCash>("goods");
    copier->_NewTex_1 = box("shadow", {}, {1, 1})->add<Image>();
    start(copier);
    // The sprite needs no image behind it, as only its identity is compared. It is set after the
    // start, so the copier has to notice it in a later frame.
    auto picture = make<Sprite>(nullptr);
    copier->object()->get<Image>()->setPicture(picture);
    frame();
    EXPECT_EQ(copier->_NewTex_1->picture(), picture);
}

TEST_F(DecoratorsTest, CaptionsFollowTheirControls) {
    auto bold = unborn<ToggleHelper>("tab");
    auto toggle = bold->object()->add<Toggle>();
    auto caption = label("caption", Ref(bold->object()));
    // Two components share one caption: the toggle decides on its font, and the separate button on
    // its colour.
    auto grey = bold->object()->add<ChangeTextcolor>();
    grey->Text = caption;
    grey->Button = widget<Button>("button", {400, 0}, {100, 100});
    start(bold);
    for (bool on : {true, false}) {
        toggle->setOn(on);
        grey->Button->setInteractable(on);
        frame();
        EXPECT_EQ(caption->font(), on ? "bold" : "normal");
        // A red part below 1 stands for the greyed caption, expected only while the button cannot
        // be used.
        EXPECT_EQ(caption->Graphic::color().r < 1, !on);
    }
}

TEST_F(DecoratorsTest, AFriendsLineMakesRoomForALongerText) {
    auto line = unborn<SetOnlineFriendToCenter>("line");
    auto sign = line->object()->add<SetOnlineStatusImg>();
    // Both components sit on the same object and share the count and the sign: one moves the sign,
    // the other the whole line.
    sign->textChange = line->friendOninleText = label("count");
    line->onlineLable = label("online");
    sign->StatusImg = line->onlineStatusImg = Ref(Rectangle::of(*box("sign", {}, {20, 20})));
    line->rectTrans = Ref(Rectangle::of(*line->object()));
    start(line);
    const float before = line->rectTrans->anchoredPosition().x;
    sign->textChange->setText("12 of 30");
    frame();
    const float width = sign->textChange->preferredWidth();
    // With a width of 0 the checks below would pass although nothing had moved.
    ASSERT_GT(width, 0);
    EXPECT_FLOAT_EQ(sign->StatusImg->anchoredPosition().x, -width);
    EXPECT_NEAR(line->rectTrans->anchoredPosition().x, before - width / 2, 0.01f);
}

TEST_F(DecoratorsTest, ARowGrowsInAfterThoseAboveIt) {
    auto list = box("list", {}, {1, 1});
    List<Ref<C_RowEffectStart>> rows{box("first", {}, {1, 1}, list)->add<C_RowEffectStart>(),
                                     box("second", {}, {1, 1}, list)->add<C_RowEffectStart>()};
    // Both rows are set going before a frame passes, so their waits run side by side.
    for (auto& row : rows) {
        row->timeWait = 1;
        row->OnComponentAwake();
        row->OnComponentCreate();
    }
    // Enough frames for the first row to reach its full size, but too few for the second to begin
    // to appear.
    for (int i = 0; i < 20; ++i) frame();
    EXPECT_EQ(rows[0]->CanvasGroup->opacity(), 1);
    EXPECT_FLOAT_EQ(rows[0]->object()->localScale().x, 1);
    EXPECT_EQ(rows[1]->CanvasGroup->opacity(), 0);
}

}
