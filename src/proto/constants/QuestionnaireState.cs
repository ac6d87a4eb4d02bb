/*
 * Numbers questionnaire states; 0 stands for neither open nor reward.
 */
namespace Orlith;

public sealed class QuestionnaireState : CommonEnum<QuestionnaireState>
{
    public const int QsNull = 0;
    public const int QsOpen = 1;
    public const int QsReward = 2;
}
