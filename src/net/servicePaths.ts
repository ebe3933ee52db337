/*
 * Turns a nested table of server, folder, key and path ending into one flat lookup from key to
 * address, for whatever set of servers it is given. The same table also yields the type of the
 * permitted keys, so an operation is added in one place and becomes known to the compiler and to
 * the lookup together. `servicePaths` starts with the entries of `singles`, which come straight
 * from the settings or follow no folder, and then adds one joined address per table entry. Server
 * and folder do not survive the flattening, so a key has to be unique across the whole table, not
 * just in its folder.
 */
import type { ServerConfig } from '../../settings/deployment'

/**
 * Every operation of the back end that the app knows, by server and folder: the key by which
 * screens name it, and the rest of its path.
 */
const folders = {
  vrekUrl: {
    '/analaysisPoint/': { saveAnalaysisPoint: 'save', deleteAnalaysisPoint: 'delAnalysisPoint' },
    '/approval/': {
      queryOrderList: 'getSelfCheckList', queryOrderDetail: 'clickListToShowInfos',
      getUnHandleList: 'appGetUnhandleCheckList',
    },
    '/areaInformation/': { farmInspectionGetVillageByXY: 'getVillageByXY' },
    '/bigScreen/': { getInfoBySewageName: 'getInfoBySewageName' },
    '/car/': { getCarList: 'webList', getUserLastestCarId: 'getUserLastestCarId' },
    '/checkPointRank/': { getWQMonthlyReport: 'getRankInfoByYearMonth' },
    '/cleanTask/': {
      getCleanTaskCount: 'appTaskCount', getCleanTaskSaveDetail: 'saveDetail',
      getCleanTaskDetail: 'getDetail', startClean: 'startClean', getCleanTaskAppList: 'appList',
      getTaskDetailFacility: 'getTaskDetailFacility', cleanTaskMonitorReview: 'monitorReview',
      cleanTaskOperationsReview: 'operationsReview', saveTaskDetailFacility: 'saveTaskDetailFacility',
      cleanTaskReviewCheck: 'reviewCheck', saveEmergencyCleanTask: 'saveEmergencyTask',
      getCleanTaskById: 'getCleanTaskById',
    },
    '/cleanTaskRela/': { cleanTaskRelaSave: 'save' },
    '/codeInfo/': {
      saveOrUpdateCodeInfo: 'saveOrUpdateCodeInfo', getCodeInfoByCoverRepairId: 'getCodeInfoByCoverRepairId',
      getCodeInfoBycodeNo: 'getCodeInfoBycodeNo',
    },
    '/commonSearch/': { farmQueryFeatureByPoint: 'queryFeatureByPoint' },
    '/conPointRlt/': {
      saveConnectPointRecord: 'save', getConnectPointRecord: 'getConPointRlt',
      editConPointRltAeUnitMark: 'editAeUnitMark',
    },
    '/coordTrans/': { wgs84ToGz: 'wgs84ToSelf', gzToWgs84: 'selfToWgs84' },
    '/coverQrCodeInfo/': { coverInfofindByQrCodeId: 'findByQrCodeId' },
    '/coverRepair/': {
      getDispatchUserList: 'getDispatchUserList', getCoverRepairList: 'coverRepairList',
      getAppCoverRepairListStat: 'appCoverRepairListStat', dispatchUser: 'dispatchUser',
      wwzzDisposeOrder: 'wwzzDisposeOrder', zyDisposeOrder: 'disposeOrder',
      getWellInfoByXY: 'getWellInfoByXY', getWellAreaByXY: 'getAreaByXY', saveCoverRepair: 'save',
      saveCoverRepairOrderAudit: 'orderAudit', saveCoverRepairAcceptance: 'saveAcceptanceData',
      getCoverRepairByWell: 'getWellCoverOrders', getWellLastTimeReport: 'wellLastTimeReport',
    },
    '/coverRepairBatchNo/': { getBatchNoList: 'getBatchNoList' },
    '/coverRepairDict/': {
      getCoverRepairDict: 'getCoverRepairDict', getCoverRepairDictByProject: 'getDictRltByProject',
      getUseLimitList: 'useLimitList', getCoverRepairAggregation: 'coverRepairAggregation',
    },
    '/dailyPerformCheck/': {
      getDailyPerformCheckList: 'list', userDailyPerformCheck: 'userDailyPerformCheck',
    },
    '/dailyQues/': {
      getAllDailyQues: 'getAllDailyQues', getDailyQuesDelete: 'getDailyQuesDelete',
      addDailyQues: 'addDailyQues', deleteDailyQues: 'delete',
    },
    '/dataUpdateCs/': { uploadSignPic: 'batchUploadFile' },
    '/designAskApply/': {
      getDesignAskApply: 'query', saveDesignAskApplyForm: 'saveForm', downloadApplyById: 'downloadApplyById',
    },
    '/flowDirection/': {
      getUnitDirectionByCuuid: 'click2AnalysisEs', getBlockInfoByXY: 'getBlockInfoByXY',
      click2AnalysisPsh: 'click2AnalysisPsh',
    },
    '/focusPoint/': {
      flowConnectAnalysisBF: 'flowConnectAnalysisBF', saveFocusPoint: 'save', getFocusPointList: 'list',
      getWaterUserByAnalysis: 'getWaterUserByAnalysis', getFocusPointById: 'getFocusPointById',
    },
    '/gwxjAuth/': {
      getAllDistrict: 'getAllDistrict', getAllUserDistrict: 'getAllUserDistrict',
      getUserCompanyAndAllDistrict: 'getUserCompanyAndAllDistrict', flagUnitAdmin: 'flagUnitAdmin',
      getAllUserDistrictContainNoPQ: 'getAllUserDistrictContainNoPQ', getAllUserCompany: 'getAllUserCompany',
      getAllDistrictAndUser_clean: 'getAllDistrictAndUserClean',
      getAllDistrict_clean: 'getAllDistrictCleanPls',
    },
    '/gwxjMap/': {
      getRegionByWkt: 'getRegionByWkt', getCompanyAndDistrictByWkt: 'getCompanyAndDistrictByWkt',
      getCleanReportFacilityStat: 'getCleanReportFacilityStat',
    },
    '/inspectionPerformance/': { patrolConnectOtherModule: 'save' },
    '/login/': { login: 'loginValidNew3', saveLoginLog: 'saveLoginLog', getLoginLog: 'getLoginLog' },
    '/operateNo/': { rollbackChange: 'reBackFeture' },
    '/otherReport/': {
      otherProblemReport: 'report', getOtherProblemReportDetail: 'detail',
      patrolProblemParameterGetWebList: 'listPage', patrolProblemParameterGetWebListDetail: 'detail',
      patrolProblemParameterHandle: 'process', patrolProblemParameterAudit: 'audit',
      otherReportDelete: 'delete',
    },
    '/patrolArea/': { getPatrolAreaOrPointByPointAndBuffer: 'getPatrolAreaOrPointByPointAndBuffer' },
    '/patrolAreaTask/': {
      patrolAreaTaskList: 'appList', patrolAreaTaskCount: 'appCount',
      getFlagShowStartButton: 'flagShowStartButton', addPatrolAreaTaskDetail: 'addPatrolAreaTaskDetail',
      findPatrolAreaByTaskId: 'findPatrolAreaByTaskId',
      getPatrolAreaKeyNodesByTaskId: 'getPatrolAreaKeyNodesByTaskId', getDetailByTaskId: 'getDetailByTaskId',
      getAppMyTaskList: 'appMyTaskList', addPatrolAreaKeyNodeRecords: 'addPatrolAreaKeyNodeRecords',
      getPatrolAreaTaskDetailByUser: 'getPatrolAreaTaskDetailByUser',
      getPatrolAreaKeyNodeBeforeRecord: 'getPatrolAreaKeyNodeBeforeRecord',
      getPatrolAreaTaskByPatrolAreaId: 'getPatrolAreaTaskByPatrolAreaId',
    },
    '/pipe2Update/': {
      queryDeletePipeList: 'getDeleteFetureInfos', restoreDeletePipeList: 'renewFeture',
      queryFacilityByUsid: 'getInfoByUsid', editPointAttribute: 'editPointAttribute',
      editLineAttribute: 'editLineAttribute', movePoint: 'movePoint', increatePoint: 'increatePoint',
      addMarkInChart: 'addMarkInChart', editMarkInChart: 'editMarkInChart',
      deleteMarkInChart: 'deleteMarkInChart', queryMarkInChart: 'queryMarkInChart',
      createPipeLine: 'increateLine', refreshOperation: 'toComformityInChart',
    },
    '/pipe3Update/': { deletePipeList: 'batchDeleteData', updateJBJByCuuid: 'updateJBJByCuuid' },
    '/pipeAnalyze/': { getPipeAnalyze: 'flowConnectAnalysis' },
    '/pipeDailyStats/': {
      getPolygonByPoint: 'getPolygonByPoint', getCommonsDict: 'getCommonsDict',
      findUnitByXYBuffer: 'findUnitByXYBuffer', getCommonsDictSite: 'getCommonsDict',
    },
    '/pipeDataProblemReport/': {
      submitPipeDataProblemReport: 'save', createQuestionArea: 'save',
      getDistrictsUserList: 'getDistrictsUserList', sendXZProblemReport: 'sendXZProblemReport',
      batchSendXzProblemReport: 'batchSendXzProblemReport',
      batchChangeXzProblemReport: 'batchChangeXzProblemReport', checkXZProblemReport: 'checkXZProblemReport',
      checkUserHasCreateAndReadRole: 'checkUserHasCreateAndReadRole',
    },
    '/pipeEditLog/': {
      getWorkLog: 'appQueryChartLog', getChartStaticsList: 'getChartStaticsList',
      checkChartLog: 'checkChartLog', getOperateFacilityBySelf: 'getOwnerOperateLogsInfo',
    },
    '/pipeQuery/': {
      queryPipeByWkt: 'simpleQueryPipeLayerFeatureByWkt', queryPipeByGeometry: 'queryPipeLayerFeatureByPoint',
      getFacilityByGeometry: 'queryPipeLayerFeatureByPoint',
      queryPipeAndPointByWkt: 'simpleQueryPipeLayerFeatureAddPointByWkt',
      queryPipeLayerFeatureLineExtByPoint: 'queryPipeLayerFeatureLineExtByPoint',
    },
    '/pipeReception/': {
      getReceptionStatistic: 'getReceptionStatistic', getReceptionStatsByUser: 'getReceptionStatsByUser',
      queryPipeLineByPoint: 'getPipeLineForReceptionByPoint',
      queryPipeLineByWKT: 'getPipeLineForReceptionByWkt', submitPipes: 'submitPipeReception',
      submitExtraPipeLine: 'receiveExtraPipeLine', deletePipes: 'deleteReceivedPipe',
    },
    '/pipeUpdateFieldValue/': { editPipeGrade: 'setPipeLineGradeById' },
    '/pipeUploadFile/': {
      downloadRegulationCAD: 'downloadFileByPath', downloadFileByIdReName: 'downloadFileByIdReName',
    },
    '/pipeUserManager/': {
      sendSmsCode: 'sendSmsCode', resetPwd: 'smsModifyPassword', checkLoginSmsCode: 'checkLoginSmsCode',
      getSmsCheckCode: 'getSecurityCode', sendSmsCheckCode: 'sendSmsCheckCode',
      sendSmsCheckCodeNew: 'sendSmsCheckCode2',
    },
    '/pmProject/': { getPmProjectAllDict: 'getAllDict' },
    '/position/': { getFuzzyNames: 'getFuzzyNames', positionByName2: 'positionByName' },
    '/problemDetail/': {
      getProblemData: 'getProblemData', updatePipeProblemPoint: 'updatePipeProblemPoint',
      getListByPointAndBuffer: 'getListByPointAndBuffer',
    },
    '/problemReview/': {
      getProblemList: 'getProblem', getReviewData: 'getReview', saveReviewData: 'save',
      removeByProblemId: 'removeByProblemId', getLoginUserDistrict: 'getUserDistrict',
    },
    '/projectFixOAForm/': { getprojectFixOAForm: 'query' },
    '/projectFixOrder/': {
      projectFixOrder: 'pageLeger', downloadLegerTemplate: 'downloadLegerTemplate',
      OrderExportToExcel: 'exportToExcel', OrderimportByExcel: 'importByExcel', saveProjectFixOrder: 'save',
      getpageImport: 'pageImport', removeByImportId: 'removeByImportId', getUserDepartment: 'getUserDistrict',
      getProjectByPoint: 'queryByPoint', getAllDocumentNo: 'getAllDocumentNo',
      getAllTaskSource: 'getAllTaskSource', exportBatchEditExcel: 'exportBatchEditExcel',
      importBatchEditExcel: 'importBatchEditExcel', saveOrderAndRlt: 'saveOrderAndRlt',
    },
    '/projectFixRlt/': {
      saveRlt: 'saveRlt', statRltLineByOrderId: 'statRltLineByOrderId',
      statRltPointByOrderId: 'statRltPointByOrderId', getRltDataByOrderId: 'getRltDataByOrderId',
      queryByProjectName: 'queryByProjectName',
    },
    '/projectFixStat/': { queryStat: 'queryStat' },
    '/qsAreaEditLog/': {
      saveQsAreaEdit: 'save', getQsAreaEdit: 'getQsAreaEditLogByReportId',
      getQsSdeLogByEditType: 'getQsSdeLogByEditType',
    },
    '/qsMaintMountPlan/': { getLeaders: 'getQsTeamLeaderList', getQsInspectorList: 'getQsInspectorList' },
    '/qsPartionManager/': {
      getQsPartionRlt: 'getQsPartionRlt', getQsWktByFacility: 'getWktByFacility',
      findQsProblemByXY: 'findQsProblemByXY',
    },
    '/qsProblem/': {
      getOrderNumAction: 'getOrderNumAction', getDrictAction: 'getDrictAction',
      getAllQsHandler: 'getAllQsHandler', getQsOptionalHandler: 'optionalHandler',
      updateQsHandler: 'updateQsHandler', dispatchQsCheckOrder: 'qsCheckOrderDispatch',
      getOrderViewPageAction: 'getOrderViewPageAction', getOrderDetailAction: 'getOrderDetailAction',
      qsProblemDispatch: 'qsProblemDispatch', updateProcessAction: 'updateProcessAction',
      changOrderTypeAction: 'changOrderTypeAction', qsProblemRescind: 'qsProblemRescind',
      saveOrderDetailAction: 'saveOrderDetailAction', commitOrderDetailAction: 'commitOrderDetailAction',
      queryMaintFacilityInfo: 'queryMaintFacilityInfo', locationAction: 'locationAction',
      getAllQsLogAction: 'getAllQsLogAction', getQsLogDetailAction: 'getQsLogDetailAction',
      saveLogAction: 'saveLogAction', qsProblemLineById: 'qsPointLineById', createQsOrder: 'save',
    },
    '/qvReport/': {
      getQvReportDetail: 'detail', getQVReportLine: 'getQVReportLine', qvReportDelete: 'delete',
    },
    '/receiveLog/': { getReceiveLog: 'getReceiveLog', getPipeReceiveLogList: 'pipeReceiveLogList' },
    '/recipientsRlt/': {
      savePipeUsage: 'saveBothRlt', queryPipeUsage: 'queryBothRlt', removePipeUsage: 'deleteBothRlt',
      editUnitRegulationUnitMark: 'editUnitMark',
    },
    '/registerApply/': {
      regist: 'save', getOrgTree: 'getOrgTree', getDutyTree: 'getDutyTree', checkPhone: 'checkPhone',
      checkLoginName: 'checkLoginName', registerUser: 'save',
    },
    '/regProblemRiver/': { getProblemByRegulationCuuid: 'getByRegulationCuuid' },
    '/report/': {
      getMyPatrolRecords: 'myReport', openWellReport: 'openWell', getWellUpLine: 'getUpLine',
      reportCountUpLine: 'countUpLine',
    },
    '/security/': { getDefaultSecurityBriefing: 'show', getCanSendSecurityList: 'getCanSendList' },
    '/securityRecord/': { securityRecordSign: 'sign' },
    '/securitySend/': { getSecuritySendList: 'getSecuritySendList', dispatchSecurityBriefing: 'submit' },
    '/sewageUser/': {
      sewageUserFindMoreInfo: 'findMoreInfo2', findPshByXY: 'findPshByXY',
      getPshInfoByCuuid: 'getPshInfoByCuuid', getPshList: 'findPshList',
      saveOrUpdateSewageUser: 'saveOrUpdateSewageUser', pshIsNotShow: 'pshIsNotShow',
      sewageUserAggregation: 'sewageUserAggregation', getBySewageCuuid: 'getBySewageCuuid',
    },
    '/sewageUserWellRlt/': {
      saveRltSewageUser: 'saveRlt', listBySewage: 'listBySewage', deleteRlt: 'deleteRlt',
    },
    '/sitePatrolReport/': {
      saveSitePatrolReport: 'save', editSwjMaccSite: 'editSwjMacc', getPatrolReportLsit: 'patrolReportLsit',
      deleteSitePatrolReport: 'delete',
    },
    '/siteWorkOrder/': {
      getSiteWorkOrderList: 'siteWorkOrderList', saveWellRltSite: 'saveWellRlt',
      deleteWellRltSite: 'deleteWellRlt', siteBlockAnalysisEsSite: 'siteBlockAnalysisEs',
      saveSiteWorkOrder: 'save', getSiteByWkt: 'getSiteByWkt', getSiteWorkStatistics: 'siteWorkStat',
    },
    '/spoutProblemReport/': {
      getSpoutProblemReportSortByXyPage: 'getSpoutProblemReportSortByXyPage',
      getAllDropDownDicts: 'getAllDropDownDicts', getSpoutProblemReportById: 'getSpoutProblemReportById',
      auditingProblemReport: 'auditingProblemReport',
      judgeUserAuditingAuthority: 'judgeUserAuditingAuthority',
      judgeUserDueAuthority: 'judgeUserDueAuthority', dueProblemReport: 'dueProblemReport',
    },
    '/sunkenRisk/': {
      getEarthRiskFacilityList: 'sunkenRiskQueryFacility', getEarthRiskOrderList: 'sunkenRiskPageList',
      saveEarthRiskOrder: 'save', getEarthRiskOrderFacility: 'getSunkenLineById',
      deleteEarthRiskOrderById: 'delete', belongDistrict: 'belongDistrict',
    },
    '/suProblemReport/': {
      problemReportDict: 'problemReportDict', saveSuProblemReport: 'save',
      suProblemReportList: 'suProblemReportList', getProblemBySewageCuuid: 'getProblemBySewageCuuid',
      problemReportAudit: 'problemReportAudit', deleteSuProblemReport: 'delete', recheckSave: 'recheckSave',
    },
    '/sysDict/': { getItemByDictValue: 'v1/getItemByDictValue' },
    '/systemIndex/': { getBacklogCount: 'beDealWithOrderStat', checkExternalUnit: 'chechExternalUnit' },
    '/tauditOpinion/': { saveAuditOption: 'save' },
    '/team/': {
      getTeamList: 'patrolWebList', checkCleanTeamLeaderAuth: 'checkCleanTeamLeaderAuth',
      getTeamAndUserByPatrolType: 'getAllTeamAndUser',
    },
    '/trail/': { replyOrder: 'addReplyInfos' },
    '/unitRegulation/': {
      getUnitReDtailsList: 'unitReDtailsList', getUnitRegulatoryDict: 'unitRegulatoryDict',
      getUnitWellRlt: 'getUnitWellRlt', saveUnitRegulation: 'save', getUnitWktByCuuid: 'getUnitWktByCuuid',
      saveRegulationAudit: 'regulationAudit', deleteRegulation: 'delete',
    },
    '/unitRegulationYear/': {
      getUnitRegulationList: 'unitReYearList', getUnitRegulationById: 'getUnitReYearById',
      editAeRltPerson: 'editAeRltPerson', editUnitAliasName: 'editUnitAliasName',
      getUnitByKeyword: 'findUnitByKeyword', editUnitNotManageTag: 'editNotManageTag',
    },
    '/updateReCheckStat/': {
      getPipeLenStatList: 'getPipeLenStatList', getWellPointStatList: 'getWellPointStatList',
    },
    '/uploadFile/': {
      deleteFile_vrek: 'deleteById', downloadFileById: 'downloadFileById',
      batchUploadFile_vrek: 'batchUploadFile', deleteFile_vrek2: 'deleteById',
      getUploadFilesByBizId_vrex: 'getUploadFilesByBizId',
      getUploadFilesByBizId_vrek: 'getUploadFilesByBizId',
    },
    '/uploadUnitFileLog/': {
      createTempPipeLine: 'pointConnect', verifyUnit: 'verifyDownload', submitUnitDetail: 'save',
      getErrorLogs: 'getValidateLogList', getAssignList: 'getPqUserList',
      batchAssignCase: 'saveDispatchReport', getUnitLog: 'uncheckPageList',
      getNearByApplicationByXY: 'getVerifiedUnit', connectUnitToApplication: 'relateUnit',
      cancelRelateUnit: 'cancelRelateUnit', getUploadUnitFileLogDetailById: 'uploadUnitFileLogDetail',
      saveIsRead: 'setIsRead',
    },
    '/vcode/': { getLoginCode: 'getImage' },
    '/wellCheckBatchLog/': { getAllbatchCode: 'getAllbatchCode' },
    '/wellReceiveRecord/': {
      getReceiveUserOrg: 'getReceiveUserOrg', saveOrUpdateReceiveRecord: 'saveOrUpdateReceiveRecord',
      getWellReceiveRecordList: 'listPage', getWellReceiveRecordStat: 'statGroupByLogState',
    },
    '/wellReport/': { getWellReportDetail: 'detail', wellReportDelete: 'delete' },
    '/workOrder/': {
      getCleanOrderList: 'workOrderPageList', queryCleanFacility: 'queryMaintFacilityInfo',
      saveCleanOrder: 'saveWorkOrder', getLinePointById: 'getLinePointById', deleteOrderById: 'delete',
    },
  },
  safeProdUrl: {
    '/contestAnswerResult/': {
      saveContestAnswerResult: 'saveContestAnswerResult', getContestAnswerTopRankList: 'getTopRankList',
      getContestAnswer: 'getContestAnswer',
    },
    '/contestAnswerSubjectGroup/': {
      getContestAnswerSubject: 'getContestAnswerSubject',
      userContestAnswerPageList: 'userContestAnswerPageList',
    },
    '/dailyPerformCheck/': {
      getUserByCompany: 'getUserByCompany', getProjectRelate: 'getProjectRelate',
      getCheckHistory: 'getCheckHistory', saveCheck: 'saveCheck', getAddressByXY: 'getAddressByXY',
      deleteDailyPerformCheck: 'delete', modifyUpdateStatus: 'modifyUpdateStatus',
      getAllUsersByUserCompany: 'getAllUsersByUserCompany', getCheckStatisticsDict: 'getCheckStatisticsDict',
      getCheckStatisticsToApp: 'getCheckStatisticsToApp', getCheckStatistics: 'getCheckStatistics',
      getWorkDynamicDict: 'getWorkDynamicDict',
    },
    '/dailyPerformCheckDispatch/': { saveCheckDispatch: 'saveCheckDispatch' },
    '/dailyReport/': { getDailyReportDict: 'getDailyReportDict', getDailyReportList: 'list' },
    '/extensionRequest/': { extension: 'extension' },
    '/extensionRequestAudit/': { extensionAudit: 'extensionAudit' },
    '/gateStationInfo/': {
      updateGateSationInfo: 'updateGateSationInfo', addGateSationInfo: 'addGateSationInfo',
      getOneGateById: 'getOneGateById',
    },
    '/infoDeclare/': { getMyDeclareList: 'getMyDeclareList', getInfoPageList: 'getInfoPageList' },
    '/nextDayPlan/': {
      getNextDayPlanDict: 'getNextDayPlanDict', getNextDayPlanProjectInfo: 'getNextDayPlanProjectInfo',
      saveNextDayPlan: 'saveNextDayPlan', saveNextDayPlanCustomProject: 'saveNextDayPlanCustomProject',
      getAllMyNextDayPlanInfo: 'getAllMyNextDayPlanInfo', getOneNextDayPlanInfo: 'getOneNextDayPlanInfo',
      getScreenNextDayPlan: 'getScreenNextDayPlan', getAllNextPlanDict: 'getAllNextPlanDict',
    },
    '/olStudyRecord/': { getOlStudyRecord: 'getOlStudyRecord', saveOlStudyTime: 'save' },
    '/onlineExamAnswerResult/': {
      saveExamAnswerResult: 'saveExamAnswerResult', getSpecailTopRankList: 'getSpecailTopRankList',
      examSituationStatistics: 'examSituationStatistics',
    },
    '/onlineExamFullScore/': {
      getUserScoreInfo: 'getUserScoreInfo', getScoreTopRankInfo: 'getScoreTopRankInfo',
    },
    '/onlineExamSubject/': { getSubjectDict: 'getSubjectDict' },
    '/onlineExamSubjectGroup/': {
      getSubjectGroupByType: 'getSubjectGroupByType', getWeekGroupAndUserGrade: 'getWeekGroupAndUserGrade',
      getExamGroupAnwserData: 'getExamGroupAnwserData',
      getSpecialGroupAndUserGrade: 'getSpecialGroupAndUserGrade', getAllGroupData: 'getAllGroupData',
    },
    '/onlineStudy/': { onlineStudyPage: 'onlineStudyPage', studyVideoPlay: 'studyVideoPlay' },
    '/onlineStudyFullRank/': { loadUserStudyDuration: 'getAllStudyTime' },
    '/onlineStudyTimeRecord/': {
      getTopRankList: 'getTopRankList', getUserReport: 'getUserReport',
      updateStudyDuration: 'saveOnceStudyTime',
    },
    '/pipeMaintInfo/': {
      updatePipeMainInfo: 'updatePipeMainInfo', getPipeRelateInfo: 'getPipeRelateInfo',
      addPipeMainInfo: 'addPipeMainInfo', getOnePipeMain: 'getOnePipeMain',
    },
    '/projectInfo/': {
      getProjectDict: 'getProjectDict', projectList: 'projectList', projectStatistic: 'projectStatistic',
      getProjectUserAndCompanyInfo: 'getProjectUserAndCompanyInfo', getOneInfo: 'getOneInfo',
      saveProject: 'saveProject', updateProject: 'updateProject',
    },
    '/projectPumpAudit/': {
      declareDisposeList: 'declareDisposeList', infoDeclareAudit: 'infoDeclareAudit',
      checkInfoAudit: 'checkInfoAudit', getProjectProcess: 'getProjectProcess',
    },
    '/pumpStationInfo/': {
      getPumpStationTypeDict: 'getPumpStationTypeDict', getAllBranchCompany: 'getAllBranchCompany',
      getBranchAllPumpUser: 'getBranchAllPumpUser', commitPumpStationInfo: 'commitPumpStationInfo',
      updatePumpStationInfo: 'updatePumpStationInfo', findAllPumpDuty: 'findAllPumpDuty',
      pumpStationStatistic: 'pumpStationStatistic', getOneInfoPump: 'getOneInfo',
    },
    '/relateLinks/': { getAllRelateLinks: 'getAllRelateLinks' },
    '/riskEliminateDisposeAudit/': {
      getAssignUserList: 'getAssignUserList', riskReportAudit: 'riskReportAudit',
    },
    '/riskEliminateOperation/': { getReportOperation: 'getReportOperation' },
    '/riskEliminateReport/': {
      indexPageStatistic: 'indexPageStatistic', commitRiskInfo: 'commitRiskInfo',
      updateRiskInfo: 'updateRiskInfo', getSysDictInfo: 'getSysDictInfo',
      getProjectAndUser: 'getProjectAndUser', getOneById: 'getOneById',
      getAllRiskReportAbout: 'getAllRiskReportAbout', getAllMyReport: 'getAllMyReport',
      getAllWaitingDispose: 'getAllWaitingDispose', getAllWaitingAudit: 'getAllWaitingAudit',
      rectifyDisposeList: 'rectifyDisposeList', getCountGroupStatus: 'getCountGroupStatus',
      branchSendToLeader: 'branchSendToLeader', headSendToLeader: 'headSendToLeader',
      commitRiskEliminateDispose: 'commitRiskEliminateDispose', getAllMyHaseDone: 'getAllMyHaseDone',
      getAllMyDoneScreenReportInfo: 'getAllMyDoneScreenReportInfo', getScreenDict: 'getScreenDict',
      getAllScreenReportInfo: 'getAllScreenReportInfo', getAllMyScreenReportInfo: 'getAllMyScreenReportInfo',
      riskEliminateStatisticDict: 'riskEliminateStatisticDict',
      riskEliminateStatistic: 'riskEliminateStatistic',
    },
    '/riskEliminateReportDict/': { getDictInfo: 'getDictInfo' },
    '/riskEliminateReportDictRelate/': { getRelateInfo: 'getRelateInfo' },
    '/riskEliminateReportPushInfo/': {
      getPushInfoByUserId: 'getPushInfoByUserId', getUnReadInfoNum: 'getUnReadInfoNum',
      getOneReportByPush: 'getOneReportByPush', updateHasRead: 'updateHasRead',
    },
    '/safeProdUploadFile/': {
      safeProdDownloadFileById: 'downloadFileById', obtainSafeProdPicStream: 'obtainPicStream',
      batchUploadFileSafe: 'batchUploadFile', deleteUploadFile: 'deleteUploadFile',
      deleteUploadFileByBizTypeAndBizId: 'deleteUploadFileByBizTypeAndBizId',
    },
    '/systemUsageStatistic/': {
      safeProductionSystemStatistic: 'safeProductionSystemStatistic',
      getUserActivityStatistic: 'safeProductionUserActivityStatistic',
    },
  },
  emerCommandUrl: {
    '/actual/': { getActualWeatherInfos: 'getActualWeatherInfos' },
    '/baiduAPI/': { getBaiduDrivingInfo: 'driving' },
    '/carGPS/': { getGPSInfoByTime: 'getGPSInfoByTime' },
    '/carInfo/': { getCarOrgInfos: 'getCarOrgInfos' },
    '/changeGradeRecords/': { thatTimeReserveList: 'thatTimeReserveList' },
    '/cloudInfo/': { getCloudInfos: 'getCloudInfos', getCloudImageById: 'getCloudImageById' },
    '/defenceArea2Point/': {
      queryDefenceAreas: 'queryDefenceAreas', saveDefenceAreas: 'saveDefenceAreas',
      batchDeleteDefenceArea: 'batchDeleteDefenceArea',
    },
    '/defenceLine/': {
      queryDefenceLines: 'queryDefenceLines', saveDefenceLine: 'saveDefenceLine',
      batchDeleteDefenceLine: 'batchDeleteDefenceLine',
    },
    '/defencePosition/': {
      queryDefencePoints: 'queryDefencePoints', saveDefencePoint: 'saveDefencePoint',
      batchDeleteDefencePoint: 'batchDeleteDefencePoint',
    },
    '/dispatchRecords/': { toHandleDispatch: 'toHandleDispatch', checkDispatch: 'checkDispatch' },
    '/dutyManager/': {
      getOndutyOrgs: 'getOndutyOrgs', click2GetOndutyInfo: 'click2GetOndutyInfo',
      saveOfficerOnduty: 'saveOfficerOnduty', outputTemplateXls: 'outputTemplateXls',
      outputDutyXls: 'outputDutyXls', getTodayDutyInfo: 'getTodayDutyInfo', inputDutyInfo: 'inputDutyInfo',
      configurationTurnOutType: 'configurationTurnOutType',
      updateConfigurationTurnOutType: 'updateConfigurationTurnOutType',
    },
    '/equipment/': { searchAllEquipment: 'searchAll' },
    '/exceptCarRecord/': {
      saveExceptCarRecord: 'save', getUserExcept: 'getUserExcept', closeExceptCar: 'closeExceptCar',
    },
    '/floodGateInfo/': { getAllGateSwitch: 'getAllGateSwitch' },
    '/forecast/': { getForecastWeatherInfos: 'getForecastWeatherInfos' },
    '/humidity/': { getHumiditys: 'getHumiditys', getHumidityImageById: 'getHumidityImageById' },
    '/jPush/': { loginGetByPush: 'loginGetByPush' },
    '/kIndex/': { getKIndexs: 'getKIndexs', getKIndexImageById: 'getKIndexImageById' },
    '/notification/': { toChangeNotificationState: 'toChangeNotificationState' },
    '/problemReport/': {
      queryDefenceInfoByBuffer: 'queryDefenceInfoByBuffer',
      getRegionAndUnitByPoint: 'getRegionAndUnitByPoint', summitProblemReport: 'summitProblemReport',
      getAllDefenceAndWaterPoint: 'getAllDefenceAndWaterPoint',
    },
    '/radarInfo/': { getRadarInfos: 'getRadarInfos', getRadarImageById: 'getRadarImageById' },
    '/realInfo/': { getCarInfosByNums: 'getCarInfosByNums' },
    '/receiveWeatherAndRainGauge/': { getRainGaugeInfoAll: 'getRainGaugeInfoAll' },
    '/requestingBackup/': { toRequestingBackup: 'toRequestingBackup' },
    '/reserveInfo/': {
      getReservePlanList: 'getReservePlanList', addOrEditReservePlan: 'addOrEditReservePlan',
      deleteReservePlan: 'deleteReservePlan', outputReservePlanList: 'outputReservePlanList',
      searchReservePlan: 'searchReservePlan',
    },
    '/reservePush/': { searchReservePush: 'searchReservePush' },
    '/reserveStart/': {
      saveReserveStart: 'saveReserveStart', queryReserveStart: 'queryReserveStart',
      getReserveStartList: 'getReserveStartList', getReserveStartList2: 'getReserveStartList2',
    },
    '/schedualTime/': { queryDraftInfo: 'queryDraftInfo', saveDraftInfo: 'saveDraftInfo' },
    '/siIndex/': { getSIIndexs: 'getSIIndexs', getSIIndexImageById: 'getSIIndexImageById' },
    '/submittedInfo/': {
      getPowerStatistics: 'getPowerStatistics', queryWaterOutInfo: 'queryWaterOutInfo',
      querySafeInfoInfo: 'querySafeInfoInfo', getSubmitInfoList: 'getSubmitInfoList',
      clickSafeInfoList: 'clickSafeInfoList',
    },
    '/team/': {
      queryEmergencyTeam: 'queryEmergencyTeam', addOrSaveEmergencyTeam: 'addOrSaveEmergencyTeam',
      deleteEmergencyTeam: 'deleteEmergencyTeam', getTeamOrg: 'getTeamOrg',
    },
    '/temperature/': {
      getTemperatures: 'getTemperatures', getTemperatureImageById: 'getTemperatureImageById',
    },
    '/toMeet/': {
      getFreeCap: 'getFreeCap', sendToMeet: 'sendToMeet', sendToCancelMeet: 'sendToCancelMeet',
      getToMeetState: 'getToMeetState', toHandleMeet: 'toHandleMeet',
      toSureUploadPicture: 'toSureUploadPicture', checkToMeet: 'checkToMeet',
    },
    '/turnOutAffiliate/': { getFreeTeam: 'getFreeTeam', turnOutBindingFreeTeam: 'turnOutBindingFreeTeam' },
    '/turnOutInfo/': {
      getBeforeTurnOut: 'getBeforeTurnOut', getAllBelongCar: 'getAllBelongCar', toTurnOut: 'toTurnOut',
      toGetTurnOutInfo: 'toGetTurnOutInfo', endTurnOut: 'endTurnOut',
      updateDistanceState: 'updateDistanceState', getTurnOutTeams: 'getTurnOutTeams',
      toChangeTurnOutCarInfo: 'toChangeTurnOutCarInfo', clickToGetTurnOutInfos: 'clickToGetTurnOutInfos',
      updateExtraTurnOutPoint: 'updateExtraTurnOutPoint', judgeTurnOutVideo: 'judgeTurnOutVideo',
    },
    '/turnOutVideoRecord/': { openVideo: 'openVideo', closeVideo: 'closeVideo' },
    '/uploadFile/': {
      uploadEmgFile: 'batchUploadFile', getEmgFileUrl: 'downloadFileById',
      getEmerUploadFilesByBizId: 'getUploadFilesByBizId', getFileList: 'getUploadFilesByBizId',
    },
    '/waterpoint/': {
      addWaterPoint: 'addWaterPoint', leadAddWaterPoint: 'leadAddWaterPoint',
      getWaterPointList: 'getWaterPointList', getWaterPointAndProblemInfos: 'getWaterPointAndProblemInfos',
      updateWaterPointXAndY: 'updateWaterPointXAndY',
    },
    '/waterPointStatic2/': { getWaterpointsList: 'getWaterpointsList' },
    '/webSocketInfo/': { loginGetWebSocket: 'loginGetWebSocket', noticeSave: 'save' },
  },
  iotUrl: {
    '/assistApply/': {
      reportAssistApply: 'report', processAssistApply: 'process',
      processCompletedAssistApply: 'processCompleted',
    },
    '/dailyMaintain/': { reportDailyMaintain: 'report' },
    '/dataError/': {
      reportDataError: 'report', startProcessDataError: 'startProcess', applyDataErrorDelay: 'delayApply',
      reviewDataErrorDelay: 'delayReview', dataErrorProcessCompleted: 'processCompleted',
      dataErrorReview: 'review',
    },
    '/dataHistory/': {
      getHourlyDataStatsByItemId: 'getDataByEvenTime', getDataHistory: 'searchEsDataHisotryByImeiGroupByTime',
      getWaterLineDayStatsByRange: 'getWaterLineDayStatsAvg',
      getWaterLineDayStatsByHistory: 'getWaterLineMonthStatsAvg', queryPipeLength: 'getPipeLength',
    },
    '/deviceCommandItem/': { getAllDictItem: 'getAllDictItem' },
    '/deviceError/': {
      reportDeviceError: 'report', startProcessDeviceErrorOld: 'startProcess',
      applyDeviceErrorDelay: 'delayApply', reviewDeviceErrorDelay: 'delayReview',
      deviceErrorProcessCompleted: 'processCompleted', deviceErrorReview: 'review',
    },
    '/deviceMove/': { reportDeviceMove: 'report', reviewDeviceMove: 'review', handleDeviceMove: 'handle' },
    '/deviceTakeDown/': {
      reportDeviceTakeDown: 'report', reviewDeviceTakeDown: 'review', handleDeviceTakeDown: 'handle',
    },
    '/facility/': {
      saveInformation: 'saveInformation', getFacilityRealTimeData: 'getFacilityRealTimeData',
      getCurrentUserFacilitysMonitor: 'getFacilityRealTimeDataByToken',
      getCollectionFacilityList: 'getCollectionFacilityList', getFacilityMap: 'getFacilityMap',
      getCurrentUserFacilityMonitorByType: 'getFacilityRealTimeDataByToken',
      getFacilityByDataRoleId: 'getFacilityRealTimeDataByDataRoleId',
      getFacilityRealTimeStateByType: 'getFacilityRealTimeStateByType',
      getFacilityRealTimeDataByImei: 'getFacilityRealTimeDataByImei',
    },
    '/facilityApp/': {
      getRegisterInfo: 'getRegisterInfo', facilityRegister: 'register', unRegister: 'unregister',
      getInstallInfo: 'getInstallInfo', submitInstallInfo: 'install', getRealTimeData: 'getRealTimeData',
    },
    '/facilityLog/': {
      getWorkLogByFacility: 'list', submitWorkLog: 'save',
      getFacilityLogListByFacilityId: 'getFacilityLogListByFacilityId',
    },
    '/facilityStat/': { getStatCheckPointByDistrict: 'getStatCheckPointByDistrict' },
    '/iotDevice/': { sentRegisterSendDataCommand: 'registerSendDataCommand' },
    '/monitorData/': {
      getRFDataHistoryByImei: 'getRfByImei', getDglsByItemID: 'getDglsByItemID', getByItemID: 'getByItemID',
      getHistoricalDataByItemId: 'getByItemID', getRainFallSummaryData: 'getRainfall?startDate',
    },
    '/sewageIndicator/': { getSewageIndicator: 'getSewageIndicator' },
    '/sysUploadFile/': {
      batchUploadFile: 'uploadFile', deleteFile_iot: 'deleteById',
      getUploadFilesByBizId: 'getUploadFilesByBizId', getDownloadFileById: 'downloadFileById',
      batchUploadFileDeviceOrder: 'uploadFile', getUploadImages: 'getUploadFilesByBizId',
      deleteImageById: 'deleteById',
    },
    '/userFacilityCollection/': {
      collectFacilities: 'updateUserFacilityCollection', addCollectFacilities: 'collect',
      deleteCollectFacilities: 'cancel',
    },
    '/wasteWaterData/': {
      getSewageDailyData: 'list', getSewageDataAvg: 'statisticAvg', getCompareByMonth: 'compareByMonth',
      compareByQuarter: 'compareByQuarter', getCompareByYear: 'compareByYear',
    },
    '/wellDayStats/': { getOperationStatus: 'getStatistic' },
    '/workFlow/': { getOrderListByImeiOld: 'getByImei', getPageByDateOld: 'getPage' },
    '/workFlowComment/': { getWorkFlowCommentByWorkNoOld: 'getByWorkNo', addWorkFlowCommentOld: 'add' },
    '/workOrder/': {
      addWorkOrderSave: 'v2/save', getPageByDate: 'list', getOrderListByImei: 'list',
      startProcessDeviceError: 'update', startProcessDeviceTurn: 'update',
      deviceUpdateContent: 'updateContent',
    },
    '/workOrderComment/': { getWorkFlowCommentByWorkNo: 'list', addWorkFlowComment: 'v2/save' },
  },
  gwxjUrl: {
    '/authority/': {
      authorityFindNext: 'findNext', findUserInfoByToken: 'findUserInfoByToken',
      nwxjGetProblemType: 'getProblemType', nwxjGetUnitLevel: 'getUnitLevel',
    },
    '/NwWorkOrder/': {
      problemImportAndHandle: 'Local/v1/importAndHandle',
      problemImportAndDispatch: 'Local/v1/importAndDispatch', problemCheckImport: 'Local/v1/import',
      problemHandlingList: 'List/toBeReportList', problemInpectionDetail: 'Local/v1/findById',
      nwchargeBack: 'Local/v1/chargeBack', nwdispatch: 'Local/v1/dispatch',
      nwmyReportList: 'List/myReportList', nwtoBeReportList: 'List/toBeReportList',
      nwmyProcessingList: 'List/myProcessingList', nwmyEndList: 'List/myEndList', nwappCount: 'List/appCount',
      nwxjCheckFacilityStatus: 'Local/v1/checkFacilityStatus', wnxjProblemHandle: 'Local/v1/handle',
      nwxjProblemCheck: 'Local/v1/check', noDispatchAndHandle: 'Local/v2/noDispatchAndHandle',
      getAllPatrolRecord: 'List/getAllPatrolRecord', getAllNwWorkOrder: 'List/getAllNwWorkOrder',
    },
    '/nwxjDict/': {
      nwxjDictFindDict: 'findDict',
      findAllDisAndTownStreetAndVillageDict: 'findAllDisAndTownStreetAndVillageDictV2',
    },
    '/PatrolRecord/': { inspectionRecordReport: 'Local/report', patrolRecordList: 'Local/listPage' },
    '/uploadFile/': {
      batchUploadFile_gwxj: 'batchUploadFile', deleteFile_gwxj: 'deleteById',
      getUploadFilesByBizId_gwxj: 'getUploadFilesByBizId',
    },
  },
  tolmarUrl: {
    '/login/': { refreshToken: 'updateToken' },
    '/org/': { getTreeData: 'getTreeData' },
    '/role/': { getRoleByCustom: 'v1/getRoleByCustom' },
    '/systemLog/': { saveSystemLog: 'saveSystemLogCustom2' },
    '/sysUser/': {
      updatePassword: 'modifyPassword', getCurrentUserInfo: 'getUserInfo',
      userMenu: 'getUserMenuByRootNodeClassify', modifyPassword: 'modifyPassword',
      getInitFormValue: 'getInitFormValue', getUserRoles: 'get', getUserByRoleId: 'v1/getUserByRoleId',
    },
  },
  versionURL: {
    '/applyUnitStat/': { unitAnalyze: 'getApplyUnitStatList', getRejectTimeGap: 'statHandlerTimes' },
    '/problemReview/': {
      getUserCompany: 'getUserCompany', statTypeByArea: 'statTypeByArea',
      statTypeByReason: 'statTypeByReason', getUserRegion: 'getUserRegion',
    },
    '/unitRegulationYear/': { statRegulationAudit: 'statRegulationAudit' },
    '/uploadUnitFileLog/': { getStatUnitRegulatory: 'statUnitRegulatory', getStatNhFlow: 'getStatNhFlow' },
    '/versionInfo/': {
      getCurUserVersionInfo: 'getCurUserVersionInfo', getCurUserVersionInfoDetail: 'getCurUserVersionDetail',
    },
  },
  basicURL: {
    '/': { socketPath: 'endpointMain' },
    '/appLog/': { submitLog: 'save' },
    '/dataHistory/': { getDglsDataHistoryByItemIdAndRFid: 'getDglsDataHistoryByItemIdAndRFid' },
    '/factoryUser/': { setTokenFactoryUserId: 'setTokenFactoryUserId' },
  },
} as const satisfies Partial<Record<keyof ServerConfig, Record<string, Record<string, string>>>>

/**
 * Collects the keys of every member of a union. Plain `keyof` on a union gives only the keys that
 * all members share: for `{ a: string } | { b: string }` that is `never`, while this gives `'a' |
 * 'b'`. The condition `T extends unknown` is true for every type; it is there because a
 * conditional type on a bare type parameter is worked out for each union member separately and the
 * results are united. Writing `keyof T` without it would leave hardly a usable key, since the
 * folders have different ones.
 */
type KeyOf<T> = T extends unknown ? keyof T : never
/**
 * Works from the inside out. For a server `S`, indexing its entry by all its folder names gives
 * the union of its folder objects, and `KeyOf` turns that into the union of their keys. The mapped
 * type holds one such union per server, and the index at the end merges them. This depends on
 * `folders` being checked with `satisfies` and not annotated with that type: an annotation would
 * widen the inner names to `string`, and any text would then pass as a key. A key used in two
 * folders shows up here only once, so the type gives no hint of the clash.
 */
type KeysInFolders = { [S in keyof typeof folders]: KeyOf<(typeof folders)[S][keyof (typeof folders)[S]]> }[keyof typeof folders]

/** Keys that stand for a server itself, or whose address follows no folder. */
const singles = (servers: ServerConfig) => ({
  basicPath: servers.basicURL,
  vrekUrl: servers.vrekUrl,
  tolmarUrl: servers.tolmarUrl,
  iotPath: servers.iotUrl,
  gwxjUrl: servers.gwxjUrl,
  wsEmerUrl: servers.wsEmerUrl,
  emerCommandLiveVideoURLPrefix: servers.emerCommandLiveVideoURLPrefix,
  emerCommandLiveVideoURLSuffix: servers.emerCommandLiveVideoURLSuffix,
  getIosVersionInfo: servers.iosVersion,
  registerVideoUrl: `${servers.workerVideoUrl}video/find`,
  wellCodeCheck: `${servers.smmUrl}/api/OneCheck/CodeCheck`,
})

/**
 * The names that may be looked up: those in the folder table and those that `singles` returns.
 * Both halves are derived, so removing or renaming an entry makes code that uses the old name as a
 * `ServiceKey` fail to compile. A server's name in the settings is not automatically a key.
 * `vrekUrl`, `tolmarUrl` and `gwxjUrl` are, because `singles` repeats them; `basicURL` and
 * `iotUrl` are reached as `basicPath` and `iotPath`; `safeProdUrl`, `emerCommandUrl` and
 * `versionURL` serve only as the front part of addresses.
 */
export type ServiceKey = KeysInFolders | keyof ReturnType<typeof singles>

/**
 * Builds the whole table at once, so a later lookup is a plain property read. The addresses are
 * strings joined at the time of the call: changing `servers` afterwards does not alter a table
 * already built, and another set of servers needs another call. Each call returns an object of its
 * own, and neither `servers` nor `folders` is written to. The lookup works in one direction only,
 * since several keys may lead to the same address: `regist` and `registerUser` both end in
 * `/registerApply/save` on the same server.
 */
export function servicePaths(servers: ServerConfig): Record<ServiceKey, string> {
  // The wider type is what lets the loops below add keys, because the type that `singles` returns
  // knows only its own. `singles` makes a new object each time, so filling it changes nothing
  // elsewhere. Its values do not follow the joining rule of the folders: most are settings passed
  // on unchanged, `registerVideoUrl` appends `video/find` with no slash of its own, so the setting
  // has to supply the separator, and `wellCodeCheck` brings its slash along. These entries go in
  // first, so a folder key of the same name would replace one of them.
  const table: Record<string, string> = singles(servers)
  // The server level has to be kept apart because folder names repeat between servers:
  // `/uploadFile/` exists under `vrekUrl`, `emerCommandUrl` and `gwxjUrl`, and `/team/` under the
  // first two. Merging by folder alone would send requests to the wrong machine. `Object.entries`
  // follows the order in which these names are written, so if one key stood under two servers, the
  // server further down would win without any error. Settings that have no folders, such as
  // `iosVersion`, do not occur here, which is why the table's type is `Partial`.
  for (const [server, byFolder] of Object.entries(folders)) {
    // A folder name is used exactly as written, with its slash at both ends, and nothing is added
    // or trimmed on the way. A new folder therefore needs both slashes: `/car` without the last
    // one would turn `webList` into `/carweblist`-like text with the two names run together. The
    // folder `/` is the shortest case: under `basicURL` it places `endpointMain` directly behind
    // the server's address. A folder with no entries would add nothing to the result.
    for (const [folder, keys] of Object.entries(byFolder)) {
      // The key is the app's name for the operation and `rest` is the server's, and the two often
      // differ because path endings repeat while keys must not. `getOneInfo` belongs to
      // `/projectInfo/`, so the same ending in `/pumpStationInfo/` has the key `getOneInfoPump`;
      // likewise `batchUploadFile_vrek` and `batchUploadFile_gwxj` share an ending on two servers.
      // A key can be renamed together with its uses without touching the request, whereas a change
      // to `rest` changes what is sent. Similar keys can also lead to different operations:
      // `startProcessDeviceError` ends in `update`, `startProcessDeviceErrorOld` in
      // `startProcess`.
      for (const [key, rest] of Object.entries(keys)) {
        // Joins the three parts without checking or encoding them. If `safeProdUrl` were `/safe`,
        // `getOneInfoPump` would become `/safe/pumpStationInfo/getOneInfo`. As the folder starts
        // with a slash, a server setting that ends in one would give two in a row. `rest` may
        // itself contain slashes, as in `v1/getItemByDictValue`, but must not begin with one. The
        // cast is needed because `Object.entries` hands out names as plain strings; it relies on
        // the `satisfies` clause, which ties the table's outer names to those of `ServerConfig`.
        // Assigning to an existing key overwrites it silently.
        table[key] = servers[server as keyof ServerConfig] + folder + rest
      }
    }
  }
  // The compiler cannot see that the loops have filled in every key, so the cast asserts it. It
  // holds because `ServiceKey` is derived from the same two sources that were just copied, and no
  // entry is skipped on the way. A condition added to the loops would break that promise
  // unnoticed: the type would still offer the key, while the lookup gave `undefined`. The same
  // happens at run time to a name that gets past the type check, because the table has no
  // fallback. The object is not frozen, so whoever receives it could still change it.
  return table as Record<ServiceKey, string>
}
